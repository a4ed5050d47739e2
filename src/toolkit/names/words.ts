import { baseServiceConfig } from '@/app/settings'

const financeWords = ['金融', '银行', '保险', '证券', '信托', '贷款', '融资']

/** True if the name is allowed. No business may name itself after the finance trade here. */
export const judgeBadWord = (name: string) => !financeWords.some((word) => name.includes(word))

export const chinese = (text: string) => /^[\u4e00-\u9fa5]+$/.test(text)

/** Whether a whole name is in Chinese. Only the region's own name in it may have other characters. */
export const chineseName = (name: string) => chinese(name.replace(baseServiceConfig.provinceShortName, ''))

export const twoToSix = (text: string) => [...text].length >= 2 && [...text].length <= 6

let isStandard: (character: string) => boolean = () => true

/** The table of standard characters is large, so it is loaded only with the first page that needs it. */
export async function loadCharacters() {
  isStandard = (await import('@/data/standard-characters')).isStandardCharacter
}

const unusualCharacters = (text: string) => [...new Set(text)].filter((character) => !isStandard(character))

/** True if the text is allowed as a trade name, which may have only standard characters. */
export const chineseTyhz = (text: string) => !unusualCharacters(text).length
export const unusualCharactersFault = (text: string) =>
  `${unusualCharacters(text)
    .map((character) => `"${character}"`)
    .join(',')}不在总局通用规范汉字表里`

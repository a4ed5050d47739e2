import { baseServiceConfig } from '@/app/settings'
import { loadCode } from '@/platform/code'

const financeWords = ['金融', '银行', '保险', '证券', '信托', '贷款', '融资']

/** True if the name is allowed. Names with words of the finance trade are refused here. */
export const judgeBadWord = (name: string) => !financeWords.some((word) => name.includes(word))

export const chinese = (text: string) => /^\p{Script=Han}+$/u.test(text)

/** Removes the blanks between Chinese characters. Names that were copied from a spreadsheet often have such blanks. */
export const withoutBlanks = (text: string) => text.replace(/(\p{Script=Han})\s+(?=\p{Script=Han})/gu, '$1')

/** True if the whole name is in Chinese characters. Only the region's name is allowed to have other characters. */
export const chineseName = (name: string) => chinese(name.replace(baseServiceConfig.provinceShortName, ''))

export const twoToSix = (text: string) => [...text].length >= 2 && [...text].length <= 6

let isStandard: (character: string) => boolean = () => true

/** The table of standard characters is large, so it is loaded only with the first page that needs it. */
export async function loadCharacters() {
  isStandard = (await loadCode(() => import('@/data/standard-characters'))).isStandardCharacter
}

const unusualCharacters = (text: string) => [...new Set(text)].filter((character) => !isStandard(character))

/** True if the text is allowed as a trade name. A trade name must have only standard characters. */
export const chineseTyhz = (text: string) => !unusualCharacters(text).length
export const unusualCharactersFault = (text: string) =>
  `${unusualCharacters(text)
    .map((character) => `"${character}"`)
    .join(',')}不在总局通用规范汉字表里`

import { region, type Place } from '../src/data/region.ts'

/** An outlet of a partner bank that handles registrations for applicants. */
export interface Outlet {
  id: string
  bank: string
  city: Place
  county: Place
  name: string
  oneStop: boolean
  /** Some outlets have no contact. */
  contact?: { contactTel: string; dom: string; contactName: string; contactMobile: string }
}

const banks = ['Kelvar农村信用社', 'Kelvar银行股份有限公司', 'Kelvar商银行股份有限公司']
const clerks = ['吴秋月', '郑立群', '何海燕', '罗志远', '梁玉兰']
const ends = ['支行', '营业部', '分理处']

/** How many outlets a bank has in a county. The numbers repeat after three counties. */
const numbers = [3, 1, 0]

/** All cities except the two directly under the region, because these two have no counties. */
export const bankCities = region.places.filter(({ code }) => code.endsWith('00'))

const inCounty = (bank: string, city: Place, county: Place, first: number): Outlet[] =>
  ends.slice(0, numbers[first % 3]).map((end, at) => {
    const id = `B${banks.indexOf(bank) + 1}${county.code}${at + 1}`
    const number = String(first * 3 + at).padStart(4, '0')
    const contact = {
      contactTel: `0990-820${number}`,
      dom: `${region.name}${city.name}${county.name}建设路${first * 7 + at + 1}号`,
      contactName: clerks[(first + at) % clerks.length],
      contactMobile: `1390990${number}`,
    }
    return { id, bank, city, county, name: `${bank}${county.name}${end}`, oneStop: at === 0, ...(at === 2 ? {} : { contact }) }
  })

export const bankOutlets: Outlet[] = banks.flatMap((bank, at) =>
  bankCities.flatMap((city) => city.places.flatMap((county, row) => inCounty(bank, city, county, row + at))),
)

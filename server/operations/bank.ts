import { rightCode, sendCode } from '../accounts.ts'
import { bankCities, bankOutlets, type Outlet } from '../bank-outlets.ts'
import { misfit, refuse, type ServerOperation } from '../operation.ts'
import { clock } from '../values.ts'

const counts = (outlets: Outlet[]) => ({
  TOTAL_COUNT: String(outlets.length),
  ONE_STOP_COUNT: String(outlets.filter(({ oneStop }) => oneStop).length),
})
const outletsOf = (bank: string) => bankOutlets.filter((outlet) => outlet.bank === bank)

/** The fields of a request to a bank. They describe the applicant and the chosen outlet. */
const requestFields = [
  ...['province', 'provinceCn', 'bankCategory', 'city', 'cityCn', 'country', 'countryCn', 'bankName', 'bankCodeId', 'oneStopService'],
  ...['contactTel', 'dom', 'contactName', 'contactMobile', 'linkManName', 'linkManPhone', 'validateCode'],
]

/** Operations to find a bank that handles registrations for applicants, and to send it a request. They need no login. */
export const bank: Record<string, ServerOperation> = {
  'radedeout.queryBankCategory': {
    send: 'cmdParams',
    args: [],
    run: () => ({
      rows: [...new Set(bankOutlets.map((one) => one.bank))].map((name) => ({ BANK_CATEGORY: name, ...counts(outletsOf(name)) })),
    }),
  },
  'radedeout.queryCityBank': {
    send: 'cmdParams',
    args: ['bankCategory'],
    run: ({ bankCategory }) => ({
      rows: bankCities.map((city) => ({
        CITY: city.code,
        CITY_CN: city.name,
        ...counts(outletsOf(bankCategory).filter((outlet) => outlet.city === city)),
      })),
    }),
  },
  'radedeout.queryCountryBank': {
    send: 'cmdParams',
    args: ['bankCategory', 'city'],
    run: ({ bankCategory, city }) => ({
      rows: bankCities
        .find(({ code }) => code === city)
        ?.places.map((county) => ({
          COUNTRY: county.code,
          COUNTRY_CN: county.name,
          ...counts(outletsOf(bankCategory).filter((outlet) => outlet.county === county)),
        })),
    }),
  },
  'radedeout.queryBankName': {
    send: 'cmdParams',
    args: ['bankCategory', 'city', 'country'],
    run: ({ bankCategory, city, country }) => ({
      rows: outletsOf(bankCategory)
        .filter((outlet) => outlet.city.code === city && outlet.county.code === country)
        .map(({ id, name, oneStop }) => ({ BANK_NAME: name, BANK_CODE_ID: id, ONE_STOP_SERVICE: oneStop ? '1' : '0' })),
    }),
  },
  'radedeout.querySysBankAgency': {
    send: 'cmdParams',
    args: ['BANK_CODE_ID'],
    run({ BANK_CODE_ID }) {
      const contact = bankOutlets.find(({ id }) => id === BANK_CODE_ID)?.contact
      return { rows: contact ? [contact] : [] }
    },
  },
  /** Sends a code to the applicant's mobile number. The reply has no message that the app could show. */
  'psout.sendAgentValCode': {
    send: 'cmdParams',
    args: ['mobileNo'],
    run: ({ mobileNo }, { world }) => (sendCode(world, mobileNo) ? {} : refuse('手机号码不正确')),
  },
  /** Sends the applicant's request to the bank. In spite of its name, this operation doesn't send a code. */
  'radedeout.sendAgentValCode': {
    send: 'cmdParams',
    args: ['linkManPhone', 'record', 'validateCode'],
    run({ linkManPhone, record, validateCode }, { world }) {
      const wrong = misfit(requestFields, record.data)
      if (wrong) return refuse(wrong)
      if (!rightCode(world, linkManPhone, validateCode)) return { map: { status: 'false' } }
      world.codes.delete(linkManPhone)
      world.bankRequests.push({ ...record.data, time: clock() })
      return { map: { status: 'true' } }
    },
  },
}

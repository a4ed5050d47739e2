import { shallowReactive } from 'vue'

/** The whole region, or a city or county in it. */
interface Site {
  cityName: string
  cityCode: string
}

/** The place where the phone was located, and the one that the person has chosen. Both are kept while the app is open. */
export const sites = shallowReactive<{ locationcity?: Site; selectcity?: Site }>({})

import { shallowReactive } from 'vue'

/** The region, or the part of it, that somebody deals with. */
interface Site {
  cityName: string
  cityCode: string
}

/** The place where the phone was located, and the one that the person has chosen. Both are kept while the app is open. */
export const sites = shallowReactive<{ locationcity?: Site; selectcity?: Site }>({})

import { shallowReactive } from 'vue'

/** The region, or the part of it, that somebody deals with. */
interface Site {
  cityName: string
  cityCode: string
}

/** Where the phone was located, and what the person has chosen, as long as the app is open. */
export const sites = shallowReactive<{ locationcity?: Site; selectcity?: Site }>({})

/*
 * Gives callers an access token, from storage if a recent one is there. Otherwise it signs a
 * request with the time, a random text and the app key, and stores the token from the answer
 * together with its time of arrival.
 */
import { sha256 } from '@noble/hashes/sha2.js'
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js'
import { storage } from '@/platform/storage'
import { myRequest } from './request'
import { baseServiceConfig, baseServiceUrl } from './settings'

/** Characters that look alike are left out. */
const alphabet = 'abcdefhjkmnprstuvwxy2345678'

const getnoncestr = () => Array.from(crypto.getRandomValues(new Uint32Array(10)), (value) => alphabet[value % alphabet.length]).join('')

/**
 * The order of the parts counts, and the timestamp stands at both ends: "17", key "k" and nonce
 * "n" give the hash of "17kn17".
 */
const getsignature = (timestamp: string, nonce: string, appkey: string) =>
  bytesToHex(sha256(utf8ToBytes(timestamp + appkey + nonce + timestamp)))

const key = 'set_token'
const seconds = () => Math.floor(Date.now() / 1000)

/** An access token of the token service, shared until it is 250 seconds old. `undefined` if the service refuses. */
export async function gettoken(): Promise<string | undefined> {
  const kept = storage.get<{ token: string; time: number }>(key)
  if (kept && seconds() - kept.time <= 250) return kept.token
  const { appkey } = baseServiceConfig
  // Read once, because the header and the signature must contain the same timestamp.
  const timestamp = String(Date.now())
  const nonce = getnoncestr()
  const headers = {
    'x-aep-timestamp': timestamp,
    'x-aep-nonce': nonce,
    'x-aep-appkey': appkey,
    'x-aep-signature': getsignature(timestamp, nonce, appkey),
  }
  const { code, token } = await myRequest({ url: baseServiceUrl.getToken(), headers })
  // Accepts the code as a number or as text. After a refusal nothing is stored, so the next call
  // asks again.
  if (String(code) !== '1') return
  storage.set(key, { token, time: seconds() })
  return token
}

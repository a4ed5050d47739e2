import { md5 } from '@noble/hashes/legacy.js'
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js'
import { baseServiceConfig } from '@/app/settings'

/** A password as it travels to the server: the digest of the password followed by the deployment's salt. */
export const getmd5Pwd = (password: string) => bytesToHex(md5(utf8ToBytes(password + baseServiceConfig.passwordSalt)))

import { md5 } from '@noble/hashes/legacy.js'
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js'
import { baseServiceConfig } from '@/app/settings'

/** Makes the digest that is sent in place of a password. The deployment's salt is added to the password first. */
export const getmd5Pwd = (password: string) => bytesToHex(md5(utf8ToBytes(password + baseServiceConfig.passwordSalt)))

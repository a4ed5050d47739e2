import { shallowRef } from 'vue'
import { storage } from '@/platform/storage'
import type { Field } from '@/toolkit/definition'

/** Without I, L, O and 0, because they look like other characters. */
const alphabet = 'ABCDEFGHJKMNPQRSTUVWXYZ123456789'

/** The text of the captcha. The whole app has only one captcha, so every captcha picture shows this text. */
export const captcha = shallowRef('')

/** A whole number from the lower to the upper bound, both included. */
export const random = (lower: number, upper: number) => lower + Math.floor(Math.random() * (upper - lower + 1))

export function newCaptcha() {
  captcha.value = Array.from({ length: 4 }, () => alphabet[random(0, alphabet.length - 1)]).join('')
  storage.set('imgcode', captcha.value)
}

/** The letter case doesn't matter. */
export const isCaptcha = (typed: string) => typed.toUpperCase() === captcha.value

/** The usual form field for the captcha. A form can change the field's texts. */
export const captchaField = {
  label: '验证码',
  kind: 'captcha',
  must: '请输入验证码',
  checks: [[isCaptcha, '验证码不正确']],
} satisfies Field

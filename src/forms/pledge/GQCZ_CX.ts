import { defineForm } from '@/toolkit/definition'
import agent from './SUB_GQCZ_SQWT'

/** A registered pledge of equity is revoked. The form asks only who files the revocation. */
export default defineForm({
  title: '股权出质撤销登记',
  sections: [{ forms: { SUB_GQCZ_SQWT: { title: '委托授权', open: true, form: agent } } }],
})

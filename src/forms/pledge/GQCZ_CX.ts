import { defineForm } from '@/toolkit/definition'
import agent from './SUB_GQCZ_SQWT'

/** The application to revoke a registered pledge of equity. It asks only for the agent who submits it. */
export default defineForm({
  title: '股权出质撤销登记',
  sections: [{ forms: { SUB_GQCZ_SQWT: { title: '委托授权', open: true, form: agent } } }],
})

import { defineForm } from '@/toolkit/definition'
import pledgorsBefore from './SUB_GQCZ_CZRXX_Y'
import agent from './SUB_GQCZ_SQWT'
import post from './SUB_GQCZ_YZJD'
import pledgors from './SUB_GQCZBG_CZR'
import items from './SUB_QGCZ_BGSX'

/** The application to change a registered pledge of equity. */
export default defineForm({
  title: '股权出质变更登记',
  sections: [
    {
      forms: {
        SUB_QGCZ_BGSX: { title: '股权出质变更事项', open: true, form: items },
        SUB_GQCZ_CZRXX_Y: { title: '原出质人信息', form: pledgorsBefore, operation: 3 },
        SUB_GQCZBG_CZR: { title: '变更出质人信息', form: pledgors },
        SUB_GQCZ_SQWT: { title: '授权委托', form: agent },
        SUB_GQCZ_YZJD: { title: '邮政寄递', form: post },
      },
    },
  ],
})

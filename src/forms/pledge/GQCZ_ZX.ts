import { defineForm } from '@/toolkit/definition'
import pledgors from './SUB_GQCZ_CZRXX'
import agent from './SUB_GQCZ_SQWT'
import post from './SUB_GQCZ_YZJD'
import cancelled from './SUB_GQCZ_ZXXX'

/** The application to cancel a registered pledge of equity. */
export default defineForm({
  title: '股权出质注销登记',
  sections: [
    {
      forms: {
        SUB_GQCZ_ZXXX: { title: '注销信息', open: true, form: cancelled },
        SUB_GQCZ_CZRXX: { title: '出质人登记信息', form: pledgors },
        SUB_GQCZ_SQWT: { title: '委托授权', form: agent },
        SUB_GQCZ_YZJD: { title: '邮政寄递', form: post },
      },
    },
  ],
})

import { defineForm } from '@/toolkit/definition'
import pledgors from './SUB_GQCZ_CZRXX'
import basics from './SUB_GQCZ_SL_JBXX'
import agent from './SUB_GQCZ_SQWT'
import post from './SUB_GQCZ_YZJD'
import items from './SUB_GQCZSL_SBSX'

/** The application to establish a pledge of equity. */
export default defineForm({
  title: '股权出质设立',
  sections: [
    {
      forms: {
        SUB_GQCZ_SL_JBXX: { title: '基本信息', open: true, form: basics },
        SUB_GQCZ_CZRXX: { title: '出质人信息', form: pledgors },
        SUB_GQCZSL_SBSX: { title: '申报事项', form: items },
        SUB_GQCZ_SQWT: { title: '授权委托', form: agent },
        SUB_GQCZ_YZJD: { title: '邮政寄递', form: post },
      },
    },
  ],
})

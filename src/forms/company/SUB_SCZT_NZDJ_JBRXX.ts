import { isPerson } from '@/app/session'
import { defineForm, type At } from '@/toolkit/definition'
import { sameNumber } from '@/toolkit/rules'

/** Only an application for an individual business needs the agent's domicile. */
const individual = (_: unknown, at: At) => at.otherInfo.jbxi.QiYeDaLei === 'GT'
const byPerson = ({ otherInfo }: At) => isPerson(otherInfo.user_login_info)

/** The agent is the person who is logged in. For an enterprise's account, the agent's name and number stay empty. */
export default defineForm({
  sections: [
    {
      note(data, at) {
        if (byPerson(at)) return ''
        return individual(data, at) ? '以企业账号办理，只需填写委托代理人住所。' : '以企业账号办理，无需填写委托代理人。'
      },
      fields: {
        JBR_NAME: { label: '委托代理人姓名', kind: 'locked' },
        JBR_LXDH: { label: '委托代理人电话', kind: 'locked' },
        JBR_ZJLX: { label: '委托代理人证件类型', kind: 'locked', list: 'RADEDE_SC_CERTYPE' },
        JBR_ZJHM: { label: '委托代理人证件号码', kind: 'locked' },
        WeiTuoDaiLiRenZhuSuo: { label: '委托代理人住所', must: true, when: individual },
      },
    },
  ],

  prefill(data, at) {
    const { userInfo } = at.otherInfo
    if (!byPerson(at)) return
    data.JBR_NAME = userInfo.CONTACTOR ?? ''
    data.JBR_LXDH = userInfo.MOBILE_NO ?? ''
    data.JBR_ZJLX = at.codeInList('JBR_ZJLX', userInfo.IDCARD_TYPE ?? '')
    data.JBR_ZJHM = userInfo.IDCARD_NO ?? ''
    data.WeiTuoDaiLiRenZhuSuo = userInfo.CONTACT_ADDRESS ?? ''
  },

  /** People can correct their name and phone only in their account. So a draft takes both from there again. */
  loaded(data, at) {
    const { userInfo } = at.otherInfo
    if (at.operation !== 2 || !byPerson(at) || !sameNumber(data.JBR_ZJHM, userInfo.IDCARD_NO)) return
    data.JBR_NAME = userInfo.CONTACTOR || data.JBR_NAME
    data.JBR_LXDH = userInfo.MOBILE_NO || data.JBR_LXDH
  },
})

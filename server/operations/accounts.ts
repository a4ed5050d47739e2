import { enterprises, findAccount, rightCode, sendCode } from '../accounts.ts'
import { misfit, refuse, type Args, type ServerOperation } from '../operation.ts'
import type { World } from '../world.ts'

const notice = (msg: string) => ({ map: { msg } })

/** Turns a field name of the app, such as "userId", into the name in the server's records, such as "USER_ID". */
const column = (name: string) => name.replace(/[A-Z]/g, (char) => `_${char}`).toUpperCase()
const columns = (data: Args, names: string[]) => Object.fromEntries(names.map((name) => [column(name), String(data[name])]))

const account = ['state', 'userName', 'password', 'userGroupId', 'isUnitsOrPerson']
const common = ['userId', 'idcardType', 'idcardNo', 'mobileNo', 'postalCode', 'contactAddress', 'email']
/** The fields of a registration, for a person ("1") and for an enterprise ("0"). */
const registrationFields: Record<string, { names: string[]; groupId: 'person_default' | 'company_default' }> = {
  1: { names: [...common, 'contactor', 'sex', 'country'], groupId: 'person_default' },
  0: {
    names: [
      ...common,
      'organName',
      'creditCode',
      'legalPerson',
      'operatorName',
      'operatorMobile',
      'operatorIdcardType',
      'operatorIdcardNo',
    ],
    groupId: 'company_default',
  },
}

/** The fields that people can change in their own record. On the left is the app's name of a field, on the right the server's. */
const changeable = {
  1: {
    contactor: 'CONTACTOR',
    sexType: 'SEX',
    country: 'COUNTRY',
    contactAddress: 'CONTACT_ADDRESS',
    postalCode: 'POSTAL_CODE',
    email: 'EMAIL',
    mobileNo: 'MOBILE_NO',
  },
  0: {
    comAddress: 'CONTACT_ADDRESS',
    comPhone: 'PHONE_NUM',
    fax: 'FAX',
    organ_postalCode: 'POSTAL_CODE',
    org_email: 'EMAIL',
    org_telephone: 'MOBILE_NO',
    operatorMobile: 'OPERATOR_MOBILE',
  },
}

function register({ record, ugRecord, validateCode, NoVerificationCodeRequired }: Args, world: World) {
  const { data } = record
  const kind = data.isUnitsOrPerson as '1' | '0'
  const { names, groupId } = registrationFields[kind] ?? {}
  if (!names) return refuse('账号类型不正确')
  const wrong = misfit([...account, ...names], data) ?? misfit(['userId', 'userName', 'groupId'], ugRecord.data)
  if (wrong) return refuse(wrong)
  if (ugRecord.data.groupId !== groupId || ugRecord.data.userId !== data.userId) return refuse('用户组不正确')
  // Only enterprises register without a code from a text message.
  if (NoVerificationCodeRequired !== String(kind === '0')) return refuse('NoVerificationCodeRequired不正确')
  if (!/^[A-Za-z0-9]{6,18}$/.test(data.userId)) return notice('用户名不符合要求')
  if (findAccount(world, data.userId)) return notice('该用户名已被注册')
  if (kind === '1') {
    if (!rightCode(world, data.mobileNo, validateCode)) return notice('短信验证码错误')
    world.codes.delete(data.mobileNo)
  }
  world.accounts.push({ userId: data.userId, kind, groupId, password: data.password, record: columns(data, names) })
  return { map: {} }
}

/**
 * Finds a user name by the name of the enterprise, or by the person's name and identity number. Of several accounts, the newest
 * counts, because people can open their own account with the card of a sample person.
 */
function nameOf({ entName, personname, idcard }: Args, world: World) {
  const found = world.accounts.findLast(({ kind, record }) =>
    kind === '0'
      ? entName && record.ORGAN_NAME === entName
      : personname && idcard && record.CONTACTOR === personname && record.IDCARD_NO === idcard,
  )
  return { userName: found?.userId ?? '' }
}

function resetPassword({ userName, validateCode, password }: Args, world: World) {
  const account = findAccount(world, userName)
  const number = account?.record.MOBILE_NO ?? ''
  // The reply's code says only that the server has answered. A refusal shows in the status.
  if (!account || !rightCode(world, number, validateCode)) return refuse('短信验证码错误', { code: '0' })
  world.codes.delete(number)
  account.password = password
  return { status: 'success' }
}

/** Operations for registering, recovering, changing and deleting an account. */
export const accounts: Record<string, ServerOperation> = {
  'psout.checkRegister': {
    send: 'param',
    text: true,
    run: (userId, { world }) => (findAccount(world, userId) ? { status: 'n', info: '该用户名已被注册' } : { status: 'y', info: '' }),
  },
  'psout.sendPhoneMsg': {
    send: 'cmdParams',
    unicode: true,
    args: ['id', 'mobileNo', 'subject', 'message'],
    run({ mobileNo }, { world }) {
      const code = sendCode(world, mobileNo)
      // No phone gets a message from this server, so people read the code here.
      return code ? notice(`验证码已发送，请注意查收（模拟短信：${code}）`) : refuse('手机号码不正确')
    },
  },
  'psout.checkEntInfo': {
    send: 'cmdParams',
    args: ['entName', 'creditCode', 'legalName', 'legalCertNo'],
    run({ entName, creditCode, legalName, legalCertNo }) {
      const enterprise = enterprises.find(({ name }) => name === entName)
      const { legalPerson, legalNumber } = enterprise ?? {}
      const agrees = enterprise?.creditCode === creditCode && legalPerson === legalName && legalNumber === legalCertNo
      return notice(agrees ? 'isSuccess' : '企业名称、统一社会信用代码与法定代表人信息不一致')
    },
  },
  'psout.register': {
    send: 'cmdParams',
    args: ['record', 'validateCode?', 'NoVerificationCodeRequired', 'ugRecord'],
    run: (args, { world }) => register(args, world),
  },
  'psout.findPass': {
    send: 'fields',
    args: [
      'method',
      'mobile',
      'NoVerificationCodeRequired',
      'entName?',
      'personname?',
      'idcard?',
      'validateCode?',
      'userName?',
      'password?',
      'trueName?',
    ],
    run: (args, { world }) => (args.method === 'modPwd' ? resetPassword(args, world) : nameOf(args, world)),
  },
  'psout.updatePwd': {
    send: 'cmdParams',
    login: true,
    args: ['userId', 'oldpwd', 'newpwd'],
    run({ userId, oldpwd, newpwd }, { user }) {
      if (userId !== user.userId) return notice('只能修改本人的密码')
      if (oldpwd !== user.password) return notice('原密码错误')
      user.password = newpwd
      return notice('密码修改成功')
    },
  },
  'psout.updateUser': {
    send: 'cmdParams',
    login: true,
    run(args, { user }) {
      const names = changeable[user.kind]
      const wrong = misfit(['userId', ...Object.keys(names)], args)
      if (wrong || args.userId !== user.userId) return refuse(wrong ?? '只能修改本人的资料')
      for (const [name, field] of Object.entries(names)) user.record[field] = args[name]
      return { status: 'success' }
    },
  },
  'psout.delete': {
    send: 'fields',
    login: true,
    args: ['userId'],
    run({ userId }, { world, user }) {
      if (userId !== user.userId) return { status: 'fail' }
      world.accounts = world.accounts.filter((one) => one !== user)
      world.names = world.names.filter(({ owner }) => owner !== userId)
      world.applications = world.applications.filter(({ owner }) => owner !== userId)
      for (const [session, of] of world.sessions) if (of === userId) world.sessions.delete(session)
      return { status: 'success' }
    },
  },
}

/*
 * Builds the form for the business scope and the investors of an individual business. The serial
 * number is handed to the sections for the scope, so a form belongs to one application and is
 * built anew by each call.
 */
import { idcardType, investmentList } from '@/data/lists'
import { defineForm, defineTable } from '@/toolkit/definition'
import { investorAdvice } from '@/toolkit/names/persons'
import { scopeSections } from '@/toolkit/names/scope'
import { certificateNumber, chinese, length } from '@/toolkit/rules'

/**
 * The check of idCard gets the name of the field cardType, not a fixed type, so the number is
 * judged by the chosen type of certificate.
 */
const investors = defineTable({
  title: '名称验证信息',
  fields: {
    invest: { label: '投资人类别', must: '请选择投资类别', placeholder: '法人股东', list: investmentList },
    name: {
      label: '投资人姓名',
      must: '请输入姓名',
      placeholder: '股东(投资者)名称/姓名',
      checks: [
        [length(2, 5), '姓名长度在2到5个字符'],
        [chinese, '姓名必须为中文'],
      ],
    },
    cardType: { label: '证件类型', must: '请选择证件类型', list: idcardType },
    idCard: {
      label: '证件号码',
      must: '请输入证件号码',
      placeholder: '投资者证件号码',
      checks: [[certificateNumber('cardType'), '身份证号码错误']],
    },
  },
})

/** The business scope and the investors of an individual business. */
export const otherInformation = (serialNo: string) =>
  defineForm({
    sections: [
      ...scopeSections({ openo: serialNo }),
      { title: '投资人信息', open: true, note: investorAdvice, fields: { investmentList: { table: investors } } },
    ],
  })

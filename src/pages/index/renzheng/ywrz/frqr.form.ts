import { enterpriseFields } from '@/pages/index/renzheng/sfrz/qyrz.form'
import { defineForm } from '@/toolkit/definition'

const { zjNum, ...others } = enterpriseFields

/** On this page, the code comes before the name. */
export default defineForm({ sections: [{ fields: { zjNum, ...others } }] })

import { defineForm } from '@/toolkit/definition'

/** A company's registered capital before the change. */
export default defineForm({ sections: [{ fields: { ZhuCeZiBenWanYuan_Y: { label: '注册资本（万元）' } } }] })

import { defineForm } from '@/toolkit/definition'

/** A company's registered capital so far. */
export default defineForm({ sections: [{ fields: { ZhuCeZiBenWanYuan_Y: { label: '注册资本（万元）' } } }] })

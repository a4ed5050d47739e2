import { pledgorsBefore } from '@/forms/pledgors'
import { defineForm } from '@/toolkit/definition'

/** The pledgors before a change. */
export default defineForm({ sections: [{ fields: { CZRXX_Y: { table: pledgorsBefore } } }] })

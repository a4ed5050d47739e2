import { pledgors } from '@/forms/pledgors'
import { defineForm } from '@/toolkit/definition'

/** The pledgors after a change. */
export default defineForm({ sections: [{ fields: { CZRXX_BG: { table: pledgors } } }] })

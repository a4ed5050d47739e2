import { pledgors } from '@/forms/pledgors'
import { defineForm } from '@/toolkit/definition'

/** The pledgors of a pledge that is established or cancelled. */
export default defineForm({ sections: [{ fields: { CZRXX: { table: pledgors } } }] })

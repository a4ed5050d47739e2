const zone = { dateStyle: 'short', timeStyle: 'medium', timeZone: 'Asia/Shanghai', hourCycle: 'h23' } as const
/** A browser takes long to make this formatter. So it is made when it is first needed, not while the app starts. */
let clock: Intl.DateTimeFormat | undefined

/**
 * The day and time that people in China read at a moment, for example "2026-01-05 09:30:00". Phones and servers can stand in
 * another time zone. `toLocaleString` gives the same text, but takes a hundred times as long.
 */
export const timeInChina = (moment: Date) =>
  Number.isNaN(moment.getTime()) ? '' : (clock ??= new Intl.DateTimeFormat('sv-SE', zone)).format(moment)

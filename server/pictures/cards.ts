import { enterprises, firstAccounts } from '../accounts.ts'
import { dataUrl, escapeHtml } from '../values.ts'
import type { World } from '../world.ts'
import { columns, frame, marksOf, rows, type MarkKind } from './marks.ts'
import { drawFace } from './portraits.ts'

/** Only people have a card. Enterprises have a credit code instead of an identity number. */
const isPerson = /^\d{14,17}[\dX]$/i

/**
 * The names of all people that the server knows, by identity number. Sample people stay known after their account was deleted. If
 * a number has several names, the last one counts.
 */
export function everybody(world: World): Map<string, string> {
  const records = [...firstAccounts(), ...world.accounts].map(({ record }) => record)
  const people = [
    ...world.names.flatMap(({ persons }) => persons),
    ...world.applications.flatMap(({ parties }) => parties).filter(({ enterprise }) => !enterprise),
    ...records.map((record) => ({ name: record.OPERATOR_NAME, cerNo: record.OPERATOR_IDCARD_NO })),
    ...enterprises.map(({ legalPerson, legalNumber }) => ({ name: legalPerson, cerNo: legalNumber })),
    ...records.map((record) => ({ name: record.LEGAL_PERSON ?? record.CONTACTOR, cerNo: record.IDCARD_NO })),
  ]
  return new Map(people.filter(({ cerNo }) => isPerson.test(cerNo)).map(({ name, cerNo }) => [cerNo.toUpperCase(), name]))
}

const nameOf = (world: World, number: string) => everybody(world).get(number.toUpperCase()) ?? '持证人'

/** The texts on a person's card, under the recognition service's field names. */
export const printedOn = (world: World, cardno: string, expired = false) => ({
  cardno,
  name: nameOf(world, cardno),
  gender: Number(cardno[16]) % 2 ? '男' : '女',
  birth: cardno.slice(6, 14),
  race: '汉',
  address: 'Kelvar自治区云屏市云岭区长宁路18号',
  province: 'Kelvar自治区',
  city: '云屏市',
  validdate1: expired ? '20100101' : '20200101',
  validdate2: expired ? '20200101' : '20400101',
  authority: '云屏市公安局云岭分局',
})

const cell = 20

function marks(kind: MarkKind, number: string, left: number, top: number) {
  const blocks = marksOf({ kind, number }).map((black, at) => {
    const [x, y] = [left + ((at % columns) + frame) * cell, top + (Math.floor(at / columns) + frame) * cell]
    return `<rect x="${x}" y="${y}" width="${cell}" height="${cell}" fill="${black ? '#000' : '#fff'}"/>`
  })
  const size = `width="${(columns + 2 * frame) * cell}" height="${(rows + 2 * frame) * cell}"`
  return `<g shape-rendering="crispEdges"><rect x="${left}" y="${top}" ${size} fill="#f0f"/>${blocks.join('')}</g>`
}

const line = (x: number, y: number, label: string, text: string) =>
  `<text x="${x}" y="${y}" fill="#5b7fb0">${label}</text><text x="${x + 40 + label.length * 30}" y="${y}">${text}</text>`
const day = (digits: string) => `${digits.slice(0, 4)}.${digits.slice(4, 6)}.${digits.slice(6)}`

/** One side of a sample card. People can save the picture and choose it in the app, or photograph it with the phone. */
export function drawCard(world: World, number: string, kind: MarkKind): string {
  const text = printedOn(world, number, kind === 'expired')
  const side =
    kind === 'portrait'
      ? line(60, 100, '姓名', escapeHtml(text.name)) +
        line(60, 170, '性别', text.gender) +
        line(280, 170, '民族', text.race) +
        line(60, 240, '出生', `${day(text.birth)}`) +
        line(60, 310, '住址', text.address.slice(0, 14)) +
        `<text x="160" y="352">${text.address.slice(14)}</text>` +
        `<image x="700" y="60" width="250" height="317" href="${dataUrl(drawFace(number, 'portrait'))}"/>` +
        line(60, 590, '公民身份号码', escapeHtml(number))
      : `<circle cx="150" cy="140" r="76" fill="#c8453c"/><circle cx="150" cy="140" r="52" fill="none" stroke="#f5d77a" stroke-width="8"/>` +
        `<text x="290" y="120" font-size="46">Kelvar自治区</text><text x="290" y="190" font-size="54">居民身份证（样本）</text>` +
        line(60, 530, '签发机关', text.authority) +
        line(60, 590, '有效期限', `${day(text.validdate1)}-${day(text.validdate2)}`) +
        marks(kind, number, 610, 260)
  return `<svg xmlns="http://www.w3.org/2000/svg" width="1012" height="638" viewBox="0 0 1012 638" font-family="sans-serif" font-size="30" fill="#222">
<rect width="1012" height="638" rx="36" fill="${kind === 'portrait' ? '#e8f0fb' : '#f4ecdf'}"/>${side}</svg>`
}

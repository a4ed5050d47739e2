/*
 * Checks the definitions of all forms against each other. Codes that the source text names in
 * calls on `at` or reads from `basic`, `forms` or `jbxi` must be the name of a form or a field at
 * some depth of its tables. Each `onFieldChange` key of a nested form must be a field of that same
 * form.
 */
import { expect, test } from 'vitest'
import type { Field, Section } from '@/toolkit/definition'
import { findForm, formNames } from '.'

const files = import.meta.glob<string>('./**/*.ts', { query: '?raw', import: 'default', eager: true })

const codesIn = (fields: Record<string, Field>): string[] =>
  Object.entries(fields).flatMap(([code, { table }]) => [code, ...codesIn((table?.fields ?? {}) as Record<string, Field>)])
const fieldsOf = (sections: Section[]) => codesIn(Object.assign({}, ...sections.map(({ fields }) => fields)) as Record<string, Field>)

test('forms read only codes that exist in the other forms', async () => {
  const defs = await Promise.all(formNames.map((name) => findForm(name)))
  const known = new Set([...formNames.map((name) => name.split('/')[1]), ...defs.flatMap((def) => fieldsOf(def!.sections))])
  // The second pattern also finds destructuring: `basic: { QiYeLeiXing = '' }` gives QiYeLeiXing.
  const named = Object.values(files).flatMap((text) => [
    ...text.matchAll(/\bat\.\w+\('(\w+)'/g),
    ...text.matchAll(/\b(?:basic|forms|jbxi)(?:\.|: \{ )([A-Z]\w+)/g),
  ])
  expect(named.map(([, code]) => code).filter((code) => !known.has(code))).toEqual([])

  const sons = defs.flatMap((def) => def!.sections.flatMap(({ forms = {} }) => Object.values(forms)))
  const unheard = sons.flatMap((son) =>
    Object.keys(son!.onFieldChange ?? {}).filter((code) => !fieldsOf(son!.form.sections).includes(code)),
  )
  expect(unheard).toEqual([])
})

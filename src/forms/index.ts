import { loadCode } from '@/platform/code'
import type { Page } from '@/platform/pages'
import type { FormDef } from '@/toolkit/definition'

/** A form is found by family and code, because some codes have two forms. */
const files = import.meta.glob<{ default: FormDef }>('./*/*.ts')

const forms = new Map(Object.entries(files).map(([path, load]) => [path.slice(2, -3), load]))

/** Every form as "family/code". */
export const formNames = [...forms.keys()]

/** Loads a form. `page` is the page that needs it, if the person can have left that page already. */
export async function findForm(name: string, page?: Page): Promise<FormDef | undefined> {
  const load = forms.get(name)
  return load && (await loadCode(load, page)).default
}

/** Finds the form of an application by the code that the server gives. */
export const findTopForm = async (code: string, page?: Page) => findForm(formNames.find((name) => name.endsWith(`/${code}`)) ?? '', page)

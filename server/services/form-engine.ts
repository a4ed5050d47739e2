/*
 * Answers three paths with a script, an empty list and the JSON of one form. The script's global
 * functions add a line to `#calls` for each call, so that list has to be in the page before they
 * run.
 */
import { json, type Address } from './address.ts'

/** The script of a stand-in for the server's form engine. It only lists on the page how its functions were called. */
export const formEngineScripts = ['/skins/common/cform/js/cform.js']

/**
 * `infoflowName` isn't declared in the script, so the page has to define it before
 * `afterLoadFormData` fires.
 */
const script = `
for (const name of ['loadDatasBind', 'loadActFormAcl', 'loadFormsData']) {
  window[name] = (value) => {
    document.querySelector('#calls').append(Object.assign(document.createElement('li'), { textContent: name + ' ' + JSON.stringify(value) }))
    if (name === 'loadFormsData') document.dispatchEvent(new Event('afterLoadSubFormData'))
  }
}
document.addEventListener('afterLoadFormData', () => document.querySelector('#calls').insertAdjacentHTML('afterend', '<p>' + infoflowName + '</p>'))
`

const render: Address = ({ url }) =>
  json({ dataBind: {}, formAcl: { JYZMC: 'write' }, formData: { formId: url.searchParams.get('formId'), JYZMC: '' } })

export const formEngine: Record<string, Address> = {
  '/skins/common/cform/js/': () => ({ type: 'text/javascript', body: script }),
  '/cform/jsp/cform/output/': () => ({ type: 'text/html', body: '<ol id="calls"></ol>' }),
  '/cformout/command/dispatcher/': render,
}

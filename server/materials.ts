import { findApplication, type Application } from './applications.ts'
import { findMaterial, itemFlowOf, type Material } from './item-flows.ts'
import { makePdf } from './pictures/pdf.ts'
import { json, type Address } from './services/address.ts'
import { newId, readDataUrl } from './values.ts'
import type { World } from './world.ts'

/** A file that the applicant uploaded for a material, perhaps before the form was first saved. */
export interface BroughtFile {
  id: string
  materialId: string
  name: string
  /** The file extension, without the dot. */
  ending: string
  /** A data URL. */
  content: string
}

const deletion = 'mobileserver/command/dispatcher/com.ostrel.vordex.olmubase.cfile.cmd.CfileDeleteCmd'
const changeable = ['DRAFTOUT', 'TURNDOWN', 'EXPERTRETURN']

/** Whether files of a material can be added or deleted now. */
export function takesFiles(world: World, serialNo: string, { supply }: Material) {
  const state = findApplication(world, serialNo)?.taskState ?? 'DRAFTOUT'
  return changeable.includes(state) || (state === 'SUPPLY' && Boolean(supply))
}

const filesOf = (world: World, serialNo: string) => world.materials.get(serialNo) ?? []

/** The materials that a matter asks for, with their templates and the files that the application already has. */
export const resourcesOf = (world: World, infoflowId: string, serialNo: string) =>
  (itemFlowOf(infoflowId)?.materials ?? []).map(({ id, name, required, supply, paper, templates }) => {
    const brought = filesOf(world, serialNo).filter(({ materialId }) => materialId === id)
    const files = brought.map((file) => ({
      name: file.name,
      mime_type: file.ending,
      url: `${file.id}.${file.ending}`,
      delete_url: `${deletion}?serialNo=${serialNo}&fileId=${file.id}`,
    }))
    return {
      resourceId: id,
      resourceName: name,
      isRequired: required ? '1' : '0',
      isSupply: supply ? '1' : '0',
      // The server knows the kind of a material only if the material is on paper or already has a file.
      ...((paper || files.length) && { attachType: paper ? 'Paper' : 'Electronic' }),
      ...(templates && {
        templateInfo: JSON.stringify(
          templates.map(([title, ending], at) => ({ name: title, mime_type: ending, url: `template/${id}/${at}.${ending}` })),
        ),
      }),
      cfileInfo: files.length ? JSON.stringify(files) : '',
    }
  })

/** The first required material without a file. */
export const missingMaterial = (world: World, infoflowId: string, serialNo: string) =>
  itemFlowOf(infoflowId)?.materials.find(
    ({ id, required }) => required && !filesOf(world, serialNo).some(({ materialId }) => materialId === id),
  )

export function bringFile(world: World, serialNo: string, file: Omit<BroughtFile, 'id'>) {
  world.materials.set(serialNo, [...filesOf(world, serialNo), { id: newId(), ...file }])
}

const wasSubmitted = ({ taskState }: Application) => Boolean(taskState) && taskState !== 'DRAFTOUT'

/** Submitted sample applications start with their required files, because nobody can submit without these. */
export const firstFiles = (applications: Application[]) =>
  new Map(applications.filter(wasSubmitted).map(({ serialNo, infoflowId }) => [serialNo, requiredFiles(infoflowId)]))

/** Adds required files if the control page (`/sandbox`) has turned a draft into a submitted application without them. */
export function bringMissing(world: World, application: Application) {
  const { serialNo, infoflowId } = application
  if (wasSubmitted(application) && missingMaterial(world, infoflowId, serialNo)) {
    world.materials.set(serialNo, [...filesOf(world, serialNo), ...requiredFiles(infoflowId)])
  }
}
const requiredFiles = (infoflowId: string): BroughtFile[] =>
  itemFlowOf(infoflowId)!
    .materials.filter(({ required }) => required)
    .map(({ id, name }) => {
      const content = `data:application/pdf;base64,${makePdf(sheet(name)).toString('base64')}`
      return { id: newId(), materialId: id, name, ending: 'pdf', content }
    })

const sheet = (title: string) => [{ text: title, size: 20, middle: true as const }, { text: '' }, { text: '申请人（签字或盖章）：' }]
const drawing = (title: string) =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 300 420"><rect width="300" height="420" fill="#fff"/><text x="150" y="60" text-anchor="middle" font-size="18">${title}</text></svg>`

function template(id: string, at: number) {
  const [name, ending] = findMaterial(id)?.templates?.[at] ?? []
  if (!name) return
  return ending === 'pdf' ? { type: 'application/pdf', body: makePdf(sheet(name)) } : { type: 'image/svg+xml', body: drawing(name) }
}

export const materials: Record<string, Address> = {
  '/cfileout/template/': ({ url }) => {
    const [, id, at] = /(\w+)\/(\d+)\.\w+$/.exec(url.pathname) ?? []
    return template(id, Number(at))
  },
  '/cfileout/': ({ world, url }) => {
    const [, id] = /(\w+)\.\w+$/.exec(url.pathname) ?? []
    const file = [...world.materials.values()].flat().find((one) => one.id === id)
    return readDataUrl(file?.content)
  },
  [`/${deletion}`]: ({ world, url }) => {
    const [serialNo, fileId] = ['serialNo', 'fileId'].map((name) => url.searchParams.get(name) ?? '')
    const files = filesOf(world, serialNo)
    const file = files.find(({ id }) => id === fileId)
    const material = findMaterial(file?.materialId ?? '')
    if (!material || !takesFiles(world, serialNo, material)) return json([{ status: 'false', msg: '该附件不能删除' }])
    world.materials.set(
      serialNo,
      files.filter((one) => one !== file),
    )
    return json([{ status: 'true' }])
  },
}

import type { Capture, CardPhoto, CardSide } from './device'

/** A phone shell is an app around this one. It can have a module that reads cards and takes pictures of live faces. */
interface ShellModule {
  startOcr: (options: object, done: (result?: { data?: Record<string, string | undefined> }) => void) => void
  startLive: (options: object, done: (result?: { success?: number | boolean; msg?: string; data?: string }) => void) => void
}

export const shellModule = () => (globalThis as Record<string, unknown>)['3in1Module'] as ShellModule | undefined

const onAndroid = () => /android/i.test(navigator.userAgent)

const cardOptions = { autoRotate: false, onlineRecog: false, saveRecogImage: false, saveDebugImage: false, captureScorce: 0.7 }
/** Android and other phones have different numbers for the card's sides. */
const sides = {
  android: { portrait: {}, emblem: { cardType: 1 } },
  others: { portrait: { cardType: 1 }, emblem: { cardType: 0 } },
}

export const cardByShell = (module: ShellModule, side: CardSide): Promise<Capture<CardPhoto>> =>
  new Promise((resolve) => {
    const android = onAndroid()
    module.startOcr({ ...cardOptions, ...sides[android ? 'android' : 'others'][side] }, (result) => {
      const read = result?.data
      if (!read?.jpgData) return resolve('cancelled')
      const text = (name: string) => read[name]?.trim() ?? ''
      resolve({
        picture: read.jpgData,
        face: text('faceJpgData'),
        cardno: text(android ? 'id' : 'idNumber'),
        name: text('name'),
        race: text('race'),
        address: text('address'),
        province: text('province'),
        city: text('city'),
        validdate1: text('validdate1'),
        validdate2: text('validdate2'),
        authority: text('authority'),
        sureOfName: !android,
      })
    })
  })

/** Settings with which the module checks that a real person is in front of the camera. The deployment sets them. */
export interface FaceCloud {
  publicCloudUrl: string
  privateCloudUrl: string
  privateCloudAppKey: string
  privateCloudSecret: string
}

const liveOptions = {
  facing: 1,
  hackMode: 2,
  actionCount: 3,
  actionList: [16, 8, 2, 4],
  checkScreen: false,
  randomAction: true,
  prepareStageTimeout: 0,
  actionStageTimeout: 0,
  playSound: true,
  showSuccessResultPage: false,
  showFailResultPage: false,
  showReadyPage: false,
  showFailRestartButton: false,
  returnActionPic: false,
  saveLogoPath: '',
  imageCompressionRatio: 80,
  bottomTipsString: '您正在使用人脸识别',
  hiddenWatermask: 'hidden',
  recordVideo: false,
}

/** The picture of the live face, or `undefined` if the check failed. A success without a picture is a failure too. */
export const faceByShell = (module: ShellModule, { publicCloudUrl, ...privateCloud }: FaceCloud): Promise<string | undefined> =>
  new Promise((resolve) => {
    const android = onAndroid()
    const publicCloud = { publicCloudUrl, publicCloudAppKey: '请填写应用标识', publicCloudAppSecret: '请填写应用密钥' }
    const options = { ...liveOptions, actionGroupCount: android ? 1 : 2, ...(android && publicCloud), ...privateCloud }
    module.startLive(options, (result) => {
      const { success, msg, data } = result ?? {}
      const passed = android ? success !== 0 && success !== false && msg !== 'onLivenessFail' : success === 1 || success === true
      resolve((passed && data) || undefined)
    })
  })

import { pick } from './ask'
import type { Capture } from './device'
import { faceByShell, shellModule, type FaceCloud } from './shell'

export const noFace = '未检测到人脸，请确保人脸在识别区域内，并保持静止'

/** A picture of the person who is in front of the phone now. It comes from the running camera, never from a file. */
export async function captureLiveFace(cloud: FaceCloud): Promise<Capture<{ picture: string }>> {
  const module = shellModule()
  if (!module) {
    const picture = await pick<string>('face', {})
    return picture ? { picture } : 'cancelled'
  }
  const picture = await faceByShell(module, cloud)
  return picture ? { picture } : { fault: noFace }
}

/** Messages that say why the camera can't be used, and what the person can do. The keys are the names of the browser's errors. */
const refusals: Record<string, string> = {
  NotAllowedError: '未获得摄像头使用权限，请允许使用摄像头后重试，或用其他浏览器打开本应用',
  NotFoundError: '未检测到摄像头，请使用带有前置摄像头的手机办理',
  NotReadableError: '摄像头无法使用。请在手机设置中允许浏览器使用相机，并关闭正在使用摄像头的应用，然后重试',
}

/** Shows the front camera's picture in a video element. Gives a function that switches the camera off, or an error message. */
export async function openCamera(video: HTMLVideoElement): Promise<(() => void) | { fault: string }> {
  // Browsers hide the camera from pages that were loaded without https. Some browsers inside chat apps always hide it.
  if (!navigator.mediaDevices) {
    const insecure = '当前页面不能使用摄像头，请通过安全连接（https）打开本应用'
    return { fault: isSecureContext ? '当前页面不能使用摄像头，请用其他浏览器打开本应用' : insecure }
  }
  let stream: MediaStream | undefined
  try {
    stream = await navigator.mediaDevices.getUserMedia({ audio: false, video: { facingMode: 'user', width: { ideal: 1280 } } })
    const tracks = stream.getTracks()
    video.srcObject = stream
    await video.play()
    return () => tracks.forEach((track) => track.stop())
  } catch (error) {
    stream?.getTracks().forEach((track) => track.stop())
    return { fault: refusals[(error as Error).name] ?? '摄像头无法打开，请稍后重试' }
  }
}

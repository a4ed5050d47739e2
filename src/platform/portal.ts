import { relaunch } from './pages'

/** Functions that the government-service app offers to the pages inside it. */
interface PortalBridge {
  closeWebView?: () => void
}

/** `undefined` outside of the government-service app. */
export const portalBridge = () => (globalThis as { yrvanBridge?: PortalBridge }).yrvanBridge

/** Goes back to the government-service app around this app. A plain browser has no such app, so the home page opens. */
export function closeWebView(home: string) {
  const bridge = portalBridge()
  if (bridge?.closeWebView) bridge.closeWebView()
  else void relaunch(home)
}

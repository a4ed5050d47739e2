import { start } from './main'
import { Refused } from './platform/http'

/** Only the app's own document loads this file, because it starts the app. Other documents use some of the same modules. */
start().catch((error) => {
  console.error(error)
  // Without its settings, the app knows neither its region nor how to log in. So it shows an error and doesn't open.
  const reason = error instanceof Refused ? error.message : '网络异常'
  document.querySelector('#app p')!.innerHTML = `${reason}，应用没有打开<br><a href="">重新打开</a>`
})

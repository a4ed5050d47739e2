import { onMounted, onUnmounted, ref } from 'vue'
import { textFields } from './focus'

/** The height that the phone's keyboard covers at the bottom of the page. Most phones draw the keyboard over the page. */
export function useKeyboard() {
  const covered = ref(0)
  const view = globalThis.visualViewport
  const measure = () => (covered.value = Math.max(0, Math.round(innerHeight - view!.height * view!.scale - view!.offsetTop)))
  // When the keyboard closes, an iPhone reports the event before the new height. The height is right when the next picture is drawn.
  const measureLater = () => requestAnimationFrame(measure)
  onMounted(() => ['resize', 'scroll'].forEach((event) => view?.addEventListener(event, measureLater)))
  onUnmounted(() => ['resize', 'scroll'].forEach((event) => view?.removeEventListener(event, measureLater)))
  return covered
}

/** Scrolls the page back if it is still shifted although no field has the focus. A page that people have zoomed in stays as it is. */
function scrollBack() {
  const { offsetTop, scale } = globalThis.visualViewport ?? {}
  // In a frame of an outside service, a field can have the focus too.
  if (offsetTop && scale === 1 && !document.activeElement?.matches(`${textFields}, iframe`)) scrollTo(0, 0)
}

/** Some iPhones with iOS 26 leave the whole page shifted after the keyboard has closed. Closing takes less than half a second. */
export const startKeyboard = () => document.addEventListener('focusout', () => setTimeout(scrollBack, 500))

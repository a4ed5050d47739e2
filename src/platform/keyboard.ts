import { onMounted, onUnmounted, ref } from 'vue'

/** The height that the phone's keyboard covers at the bottom of the page. Most phones draw the keyboard over the page. */
export function useKeyboard() {
  const covered = ref(0)
  const view = globalThis.visualViewport
  const measure = () => (covered.value = Math.max(0, Math.round(innerHeight - view!.height * view!.scale - view!.offsetTop)))
  onMounted(() => ['resize', 'scroll'].forEach((event) => view?.addEventListener(event, measure)))
  onUnmounted(() => ['resize', 'scroll'].forEach((event) => view?.removeEventListener(event, measure)))
  return covered
}

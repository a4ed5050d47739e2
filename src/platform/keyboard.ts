import { onMounted, onUnmounted, ref } from 'vue'

/** How much of the page's bottom the keyboard covers: most phones draw it over the page. */
export function useKeyboard() {
  const covered = ref(0)
  const view = globalThis.visualViewport
  const measure = () => (covered.value = Math.max(0, Math.round(innerHeight - view!.height * view!.scale - view!.offsetTop)))
  onMounted(() => ['resize', 'scroll'].forEach((event) => view?.addEventListener(event, measure)))
  onUnmounted(() => ['resize', 'scroll'].forEach((event) => view?.removeEventListener(event, measure)))
  return covered
}

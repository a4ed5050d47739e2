import { onUnmounted, watch } from 'vue'
import { onHide } from '@/platform/pages'

/** Keeps what is typed on a page: a second after the last change, and when the page is left or the app goes to the background. */
export function useKeeping(typed: () => unknown, keep: () => unknown) {
  let later: ReturnType<typeof setTimeout>
  watch(
    typed,
    () => {
      clearTimeout(later)
      later = setTimeout(keep, 1000)
    },
    { deep: true },
  )
  onHide(keep)
  onUnmounted(() => clearTimeout(later))
}

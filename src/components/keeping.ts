import { onUnmounted, watch } from 'vue'
import { onHide, usePage } from '@/platform/pages'
import type { Form } from '@/toolkit/form'
import { TypedForm } from '@/toolkit/keeping/typed-form'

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

/** Keeps what is typed into the page's own form, until it is sent. The page offers it again when it loads. */
export function useTypedForm(form: Form) {
  const page = usePage()
  let typed: TypedForm | undefined
  useKeeping(
    () => form.data,
    () => typed?.keep(),
  )
  return {
    /** Offers the kept values. Only what the person changes from now on is kept. The arguments are those of `TypedForm`. */
    offer(owner?: string, neverKept?: string[]) {
      typed = new TypedForm(form, page, owner, neverKept)
      return typed.offer()
    },
    /** Must be called when the server has the form's values. */
    markSent: () => typed?.markSent(),
  }
}

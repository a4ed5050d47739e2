import type { FieldInstance } from 'vant'
import { ref, type Ref } from 'vue'

/**
 * Decides when the app's own keys for an identity number are open. They open only after a tap with a finger. If a screen reader
 * or "next" on the phone's keyboard leads to the field, the phone's keyboard opens instead. While `keys` is set, the phone's
 * keyboard stays closed. So `keys` must be set before the tap gives the field the focus.
 */
export function useIdcardKeys(field: Readonly<Ref<FieldInstance | null>>) {
  const keys = ref<'coming' | 'up'>()
  const hasFocus = () => field.value?.$el.querySelector('input') === document.activeElement

  /** A tap on the field calls the first three handlers in this order. */
  const keysHandlers = {
    pointerup({ pointerType }: PointerEvent) {
      if (pointerType === 'touch' && !hasFocus()) keys.value = 'coming'
    },
    /** Opens the keys only after the tap has ended. They move the field, so the tap could otherwise hit something else. */
    focus: () => keys.value && setTimeout(() => hasFocus() && (keys.value = 'up')),
    /** A tap beside the number opens the keys too. */
    click() {
      if (keys.value) field.value!.focus()
    },
    /**
     * Closes the keys only after the tap that left the field has ended. Otherwise the page would move during the tap, and the tap
     * would miss its target.
     */
    blur: () =>
      setTimeout(() => {
        if (!hasFocus()) keys.value = undefined
      }),
  }

  /** Takes the focus from the field first, because otherwise the phone's keyboard would open in place of the keys. */
  function closeKeys() {
    field.value!.blur()
    keys.value = undefined
  }
  return { keys, keysHandlers, closeKeys }
}

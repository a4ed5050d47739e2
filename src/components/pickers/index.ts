import { defineAsyncComponent, onMounted, type Component } from 'vue'
import { withControls } from '@/controls'

/** Each picker emits `answer`. If the person closes the picker, the answer has no value. */
const files = import.meta.glob<{ default: Component }>('./*.vue')

/**
 * The component that replaces a picker if the picker's code could not be loaded. It closes at once without an answer. The app
 * then says what went wrong, as for every uncaught error.
 */
const Failed: Component = {
  emits: ['answer'],
  setup: (_, { emit }) => {
    onMounted(() => emit('answer'))
    return () => null
  },
}

/** `ListPicker.vue` answers questions of the kind "list". */
export const pickers: Record<string, Component> = Object.fromEntries(
  Object.entries(files).map(([path, load]) => [
    path.slice(2, -'Picker.vue'.length).toLowerCase(),
    defineAsyncComponent({ loader: withControls(load), errorComponent: Failed }),
  ]),
)

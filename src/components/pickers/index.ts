import { defineAsyncComponent, onMounted, type Component } from 'vue'
import { withControls } from '@/controls'

/** Each picker raises `answer`, without a value if the person closes it. */
const files = import.meta.glob<{ default: Component }>('./*.vue')

/**
 * Takes the place of a picker whose code could not be loaded, and closes at once without an answer. The app says why, as it
 * does for every failure that nobody caught.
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

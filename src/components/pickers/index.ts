import { defineAsyncComponent, onMounted, type Component } from 'vue'
import { withControls } from '@/controls'

/** The pickers by the kind of their question; each raises `answer`, without a value when it is closed. */
const files = import.meta.glob<{ default: Component }>('./*.vue')

/** A picker whose code did not come closes without an answer; the app says why, as of every failure that nobody caught. */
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

import { defineAsyncComponent, type Component } from 'vue'

/** The pickers by the kind of their question; each raises `answer`, without a value when it is closed. */
const files = import.meta.glob<{ default: Component }>('./*.vue')

/** `ListPicker.vue` answers questions of the kind "list". */
export const pickers: Record<string, Component> = Object.fromEntries(
  Object.entries(files).map(([path, load]) => [
    path.slice(2, -'Picker.vue'.length).toLowerCase(),
    defineAsyncComponent(load),
  ]),
)

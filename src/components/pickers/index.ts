import type { Component } from 'vue'
import { withControls } from '@/controls'
import { loadPickersWith } from '@/platform/ask'

/** Each picker emits `answer`. If the person closes the picker, the answer has no value. */
const files = import.meta.glob<{ default: Component }>('./*.vue')

/** The pickers whose code is loaded. `ListPicker.vue` answers questions of the kind "list". */
export const pickers: Record<string, Component> = {}

loadPickersWith((kind) => {
  if (kind in pickers) return
  const load = withControls(files[`./${kind[0].toUpperCase()}${kind.slice(1)}Picker.vue`])
  return load().then((code) => (pickers[kind] = code.default))
})

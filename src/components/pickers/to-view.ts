import type { VNode } from 'vue'

/** The mark of what is chosen brings it into view when a long list opens. */
export const toView = ({ el }: VNode) => (el as Element).scrollIntoView({ block: 'center' })

import type { VNode } from 'vue'

/** The mark of what is chosen, or of what is missing, comes into view when it appears. */
export const toView = ({ el }: VNode) => (el as Element).scrollIntoView({ block: 'center' })

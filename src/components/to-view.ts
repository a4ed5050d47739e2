import type { VNode } from 'vue'
import { goOnAt } from '@/platform/focus'

/** The mark of what is chosen comes into view when it appears. */
export const toView = ({ el }: VNode) => (el as Element).scrollIntoView({ block: 'center' })

/** What a submission lacks comes into view, and the person goes on there. */
export function toFault(node: VNode) {
  toView(node)
  goOnAt((node.el as Element).closest<HTMLElement>('[data-document]')!)
}

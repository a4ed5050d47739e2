import type { VNode } from 'vue'
import { goOnAt } from '@/platform/focus'

/** Scrolls to an element that has just appeared, such as the mark of the chosen item. */
export const toView = ({ el }: VNode) => (el as Element).scrollIntoView({ block: 'center' })

/** Scrolls to the missing document that stopped a submission, and moves the focus there. */
export function toFault(node: VNode) {
  toView(node)
  goOnAt((node.el as Element).closest<HTMLElement>('[data-document]')!)
}

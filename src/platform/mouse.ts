import { scrollArea, topDialog } from './focus'

/** The browser scrolls a page only while the mouse is over its content. Here the wheel also works beside the page and over its bars. */
function onWheel({ target, deltaY, ctrlKey }: WheelEvent) {
  const element = target as Element
  const isOverContent = element.closest('.scroll') && !element.closest('.bottom-bar')
  // With Ctrl, the wheel zooms.
  if (!isOverContent && !ctrlKey && !topDialog()) scrollArea()?.scrollBy(0, deltaY)
}

export const startMouse = () => document.addEventListener('wheel', onWheel, { passive: true })

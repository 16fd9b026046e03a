import { isStandIn } from './keepFocus'

const isVanishing = (element: Element, leaving?: Element | null) =>
  element === document.body ||
  isStandIn(element) ||
  !!leaving?.contains(element) ||
  element.closest('[role=dialog][data-state=closed]') !== null

/**
 * Gives the focus to an element when what had it goes away, such as the control that was just used.
 * Whoever has moved on by then stays there.
 */
export function takeOverFocus(next?: HTMLElement | null, leaving?: Element | null): void {
  const { activeElement } = document
  if (!activeElement || isVanishing(activeElement, leaving)) next?.focus({ preventScroll: true })
}

/**
 * To be called before an item of the screen goes away. The answered function then gives the focus to
 * what follows it, or comes before it.
 */
export function planNextFocus(item: Element | null): () => void {
  const controls = [...document.querySelectorAll<HTMLElement>('main :is(button, input)')].filter(
    (control) => !item?.contains(control),
  )
  const follows = (control: HTMLElement) =>
    !!item && (item.compareDocumentPosition(control) & Node.DOCUMENT_POSITION_FOLLOWING) !== 0
  const next =
    controls.find((control) => follows(control) && control.checkVisibility()) ??
    controls.findLast((control) => !follows(control) && control.checkVisibility())
  return () => takeOverFocus(next, item)
}

/**
 * For a screen that has just opened: the focus is on whatever has opened it, such as a button of the
 * sidebar. Whoever writes somewhere goes on there.
 */
export function takeFocusFromOpener(next?: HTMLElement | null): void {
  const { activeElement } = document
  const isOpener = !activeElement?.closest('main, [role=dialog], input, textarea')
  takeOverFocus(next, isOpener ? activeElement : undefined)
}

import { isStandIn } from './keepFocus'

const isVanishing = (element: Element, leaving?: Element | null) =>
  element === document.body ||
  isStandIn(element) ||
  !!leaving?.contains(element) ||
  element.closest('[hidden], [role=dialog][data-state=closed]') !== null

/**
 * Focuses `next` if the focused element is about to disappear, such as the button that was just
 * used. Does nothing if the user has moved the focus elsewhere.
 */
export function takeOverFocus(next?: HTMLElement | null, leaving?: Element | null): void {
  const { activeElement } = document
  if (!activeElement || isVanishing(activeElement, leaving)) next?.focus({ preventScroll: true })
}

/**
 * Call this before an item is removed from the screen. Returns a function that focuses the control
 * after the item, or else the one before it.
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
 * Moves the focus into a screen that has just opened, away from the control that opened it, such as
 * a button in the sidebar. Text fields and dialogs keep the focus.
 */
export function takeFocusFromOpener(next?: HTMLElement | null): void {
  const { activeElement } = document
  const isOpener = !activeElement?.closest('main, [role=dialog], input, textarea')
  takeOverFocus(next, isOpener ? activeElement : undefined)
}

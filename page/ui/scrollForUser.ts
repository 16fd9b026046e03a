/**
 * Scrolls to something that the user has asked for, such as a search result. The event counts as
 * theirs. Without it, a view that follows growing content could go straight back to its end.
 */
export function scrollForUser(view: Element, distance: number): void {
  view.dispatchEvent(new WheelEvent('wheel'))
  view.scrollTop += distance
}

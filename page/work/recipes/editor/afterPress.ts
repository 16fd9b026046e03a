/**
 * Runs an action that moves parts of the page. While the pointer is pressed it waits, so that what
 * the press aims at stays there for the click.
 */
export function afterPress(action: () => void): void {
  if (!document.querySelector(':active')) {
    action()
    return
  }
  const ends = ['pointerup', 'pointercancel'] as const
  const end = () => {
    for (const type of ends) window.removeEventListener(type, end, true)
    // The click comes right after.
    setTimeout(action)
  }
  for (const type of ends) window.addEventListener(type, end, true)
}

/**
 * Runs an action that shifts the layout. While a pointer button is held down it waits for the
 * click, which would otherwise miss its target.
 */
export function afterPress(action: () => void): void {
  if (!document.querySelector(':active')) {
    action()
    return
  }
  const ends = ['pointerup', 'pointercancel'] as const
  const end = () => {
    for (const type of ends) window.removeEventListener(type, end, true)
    // The click event follows `pointerup`.
    setTimeout(action)
  }
  for (const type of ends) window.addEventListener(type, end, true)
}

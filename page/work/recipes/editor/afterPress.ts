/**
 * Runs an action that shifts the layout. While a pointer button is held down it waits for the
 * click, which would otherwise miss its target. The clicked button already sees the change.
 */
export function afterPress(action: () => void): void {
  if (!document.querySelector(':active')) {
    action()
    return
  }
  const press = new AbortController()
  const options = { capture: true, signal: press.signal }
  const end = () => {
    if (press.signal.aborted) return
    press.abort()
    action()
  }
  window.addEventListener('click', end, options)
  // Some presses end without a click, which would directly follow `pointerup`.
  for (const type of ['pointerup', 'pointercancel'])
    window.addEventListener(type, () => setTimeout(end), options)
}

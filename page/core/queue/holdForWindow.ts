/** Time for a window that only reloads to take up again what it had. */
const reloadMs = 10_000

/**
 * Asks for something that only one of the application's windows may do at a time, and keeps it
 * until the window closes or another takes it. Once that one has closed, this one follows it. The
 * listener hears of each change.
 */
export async function holdForWindow(
  name: string,
  { isTaking }: { isTaking: boolean },
  onChange: (isHeld: boolean) => void,
) {
  let isHeld = false
  try {
    const options = isTaking ? { steal: true } : { ifAvailable: true }
    await navigator.locks.request(name, options, (lock) => {
      if (!lock) return
      isHeld = true
      onChange(true)
      return new Promise(() => {})
    })
  } catch {
    // A page without locks has no other window to respect.
    onChange(!isHeld)
    if (!isHeld) return
  }
  await navigator.locks.request(name, () => {})
  await new Promise((resolve) => setTimeout(resolve, reloadMs))
  await holdForWindow(name, { isTaking: false }, onChange)
}

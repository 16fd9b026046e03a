/**
 * Asks for something that only one of the application's windows may do at a time, and keeps it
 * until the window closes or another takes it. The listener hears of both.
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
  }
}

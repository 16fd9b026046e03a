/** By any window, this one included. Nobody has to wait for who only asks. */
export async function isLockHeld(lock: string): Promise<boolean> {
  const { held = [] } = await navigator.locks.query()
  return held.some(({ name, mode }) => name === lock && mode === 'exclusive')
}

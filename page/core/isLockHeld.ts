/** Whether any window, this one included, holds the lock. Asking never blocks other windows. */
export async function isLockHeld(lock: string): Promise<boolean> {
  const { held = [] } = await navigator.locks.query()
  return held.some(({ name, mode }) => name === lock && mode === 'exclusive')
}

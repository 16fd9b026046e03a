import { hasBackendStopped, windowBackend } from './acp/windowBackend'
import { sleep } from './sleep'

/** Time that a reloading window gets to take its locks again before others do. */
export const reloadMs = 10_000

/**
 * Holds a lock that only one of the application's windows can have, until the window closes or its
 * agent ends. `onHeld` is called once this window has the lock, perhaps much later.
 */
export async function holdForWindow(name: string, onHeld: () => void): Promise<void> {
  while (!hasBackendStopped()) {
    await navigator.locks.request(name, { ifAvailable: true }, (lock) => {
      if (!lock || hasBackendStopped()) return
      onHeld()
      return new Promise<void>((resolve) => windowBackend.subscribe(resolve))
    })
    // Another window has the lock: waits until it is free.
    await navigator.locks.request(name, () => {})
    await sleep(reloadMs)
  }
}

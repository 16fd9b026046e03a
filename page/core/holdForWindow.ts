import { hasBackendStopped, windowBackend } from './acp/windowBackend'
import { sleep } from './sleep'

/** Time for a window that only reloads to take up again what it had. */
export const reloadMs = 10_000

/**
 * Asks for something that only one of the application's windows may do at a time, and keeps it
 * until the window closes or its agent ends. The listener hears when it is this window's turn,
 * perhaps because the one before has closed.
 */
export async function holdForWindow(name: string, onHeld: () => void): Promise<void> {
  while (!hasBackendStopped()) {
    await navigator.locks.request(name, { ifAvailable: true }, (lock) => {
      if (!lock || hasBackendStopped()) return
      onHeld()
      return new Promise<void>((resolve) => windowBackend.subscribe(resolve))
    })
    await navigator.locks.request(name, () => {})
    await sleep(reloadMs)
  }
}

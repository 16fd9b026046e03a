import type { AppBridge } from '@modelcontextprotocol/ext-apps/app-bridge'

/** Short, because many apps don't answer. */
const savingTimeoutMs = 1000

/** Lets an app save its state before it ends. */
export async function announceEnd(bridge: AppBridge): Promise<void> {
  const isStarted = bridge.getAppCapabilities() !== undefined
  if (isStarted) await bridge.teardownResource({}, { timeout: savingTimeoutMs }).catch(() => {})
}

let lastEnd: Promise<void> = Promise.resolve()

/** Resolves once the app that ended last is gone. */
export const lastAppGone = (): Promise<void> => lastEnd

/** Ends an app whose place in the page is about to be removed. */
export function endApp(bridge: AppBridge, frame: HTMLIFrameElement | null): Promise<void> {
  lastEnd = saveAndRemove(bridge, frame).catch(() => {})
  return lastEnd
}

async function saveAndRemove(bridge: AppBridge, frame: HTMLIFrameElement | null): Promise<void> {
  if (frame?.isConnected) {
    // Removing the iframe's parent would end the app at once, so the iframe moves out of it, hidden.
    frame.style.display = 'none'
    document.body.moveBefore(frame, null)
    await announceEnd(bridge)
    frame.remove()
  }
  await bridge.close()
}

import { sleep } from '../../../core/sleep'

const longestWaitMs = 15_000
const intervalMs = 25

/** Looks again and again. A condition that throws ends the wait at once. */
export async function waitUntil(condition: () => boolean, signal: AbortSignal): Promise<void> {
  const deadline = performance.now() + longestWaitMs
  while (!condition()) {
    if (performance.now() > deadline) throw new Error('Live voice took too long to connect')
    await sleep(intervalMs)
    signal.throwIfAborted()
  }
}

import { sleep } from '../../../core/sleep'

const longestWaitMs = 15_000
const intervalMs = 25

/**
 * Polls until nothing is missing any more; the error names what was. A function that throws ends the
 * wait at once.
 */
export async function waitUntil(
  findMissing: () => string | undefined,
  signal: AbortSignal,
): Promise<void> {
  const deadline = performance.now() + longestWaitMs
  for (let missing = findMissing(); missing; missing = findMissing()) {
    if (performance.now() > deadline)
      throw new Error(`Live voice took too long to connect: ${missing}`)
    await sleep(intervalMs)
    signal.throwIfAborted()
  }
}

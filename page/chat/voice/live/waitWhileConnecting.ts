import { sleep } from '../../../core/sleep'

const timeoutMs = 15_000
const intervalMs = 25

/**
 * Polls until `findMissing` returns nothing. After a timeout, the error contains its last result.
 * If `findMissing` throws, the wait ends at once.
 */
export async function waitWhileConnecting(
  findMissing: () => string | undefined,
  signal: AbortSignal,
): Promise<void> {
  const deadline = performance.now() + timeoutMs
  for (let missing = findMissing(); missing; missing = findMissing()) {
    if (performance.now() > deadline)
      throw new Error(`Live voice took too long to connect: ${missing}`)
    await sleep(intervalMs)
    signal.throwIfAborted()
  }
}

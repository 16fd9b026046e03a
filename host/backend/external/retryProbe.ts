import { setTimeout as delay } from 'node:timers/promises'
import type { ProbeResult } from './externalProbes'

const usualWindowMs = 8000
const pauseMs = 500

/** Repeats a failed probe for a while, as the server may still be starting. */
export async function retryProbe(
  probe: () => Promise<ProbeResult>,
  windowMs = usualWindowMs,
): Promise<ProbeResult> {
  // A monotonic clock, because the time of day may be corrected right after sign-in.
  const deadline = performance.now() + windowMs
  for (;;) {
    const result = await probe()
    if (result.ok || !result.retryable || performance.now() >= deadline) return result
    await delay(pauseMs)
  }
}

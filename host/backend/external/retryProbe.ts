import { setTimeout as delay } from 'node:timers/promises'
import type { ProbeResult } from './externalProbes'

const usualWindowMs = 8000
const pauseMs = 500

/** Repeats a failed probe for a while, as the server may still be starting. */
export async function retryProbe(
  probe: () => Promise<ProbeResult>,
  windowMs = usualWindowMs,
): Promise<ProbeResult> {
  const deadline = Date.now() + windowMs
  for (;;) {
    const result = await probe()
    if (result.ok || !result.retryable || Date.now() >= deadline) return result
    await delay(pauseMs)
  }
}

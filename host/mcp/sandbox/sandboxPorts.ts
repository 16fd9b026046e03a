import { createHash } from 'node:crypto'

/** Above the ports of the backends and below those that systems hand out by themselves. */
const lowest = 29_000
const count = 3000
/** Coprime to `count`, and wider than the blocks of ports that Windows reserves for itself. */
const step = 709
const tries = 10

/**
 * Ports to try, in this order. Browsers keep an app's storage by address, so each user-data folder
 * has ports of its own that stay the same.
 */
export function listSandboxPorts(userData: string): number[] {
  const first = createHash('sha256').update(userData).digest().readUInt32BE()
  const own = Array.from({ length: tries }, (_, n) => lowest + ((first + n * step) % count))
  // With 0 the system chooses a port.
  return [...own, 0]
}

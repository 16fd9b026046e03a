import { randomInt } from 'node:crypto'
import { once } from 'node:events'
import { createServer } from 'node:net'

const tries = 100

/**
 * Returns a port that is free now, below those that systems hand out by themselves: one of these
 * could go to another program before the backend takes it.
 */
export async function pickFreeLoopbackPort(lowest = 20_000): Promise<number> {
  for (let left = tries; ; left -= 1) {
    const port = randomInt(lowest, lowest + 9000)
    try {
      await listenBriefly(port)
      return port
    } catch (error) {
      if (left === 1) throw error
    }
  }
}

export const isLoopbackPortFree = (port: number): Promise<boolean> =>
  listenBriefly(port).then(
    () => true,
    () => false,
  )

async function listenBriefly(port: number): Promise<void> {
  const server = createServer().listen(port, '127.0.0.1')
  await once(server, 'listening')
  server.close()
  await once(server, 'close')
}

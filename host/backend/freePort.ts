import { once } from 'node:events'
import { createServer } from 'node:net'

/** Returns a port that is free now. Another program may still take it before the backend does. */
export async function pickFreeLoopbackPort(): Promise<number> {
  const server = createServer().listen(0, '127.0.0.1')
  await once(server, 'listening')
  const address = server.address()
  server.close()
  await once(server, 'close')
  if (address === null || typeof address === 'string') throw new Error('No free loopback port')
  return address.port
}

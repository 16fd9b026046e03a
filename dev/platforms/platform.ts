import { createServer, type RequestListener } from 'node:http'
import type { AddressInfo } from 'node:net'

/** A stand-in for one of the servers that Qem talks to. */
export interface Platform {
  name: string
  /** Fixed port, so that stored settings stay valid after a restart. */
  port: number
  answer: RequestListener
  /** Environment variables that make a development start of Qem use this stand-in. */
  environment?(address: string): Record<string, string>
}

export interface ServedPlatform {
  address: string
  close(): void
}

/** Serves a platform on loopback only. Port 0 picks any free port. */
export async function servePlatform(
  { answer }: Pick<Platform, 'answer'>,
  port: number,
): Promise<ServedPlatform> {
  const server = createServer(answer)
  await new Promise<void>((resolve, reject) => {
    server.once('error', reject).listen(port, '127.0.0.1', resolve)
  })
  return {
    address: `http://127.0.0.1:${(server.address() as AddressInfo).port}`,
    close: () => {
      server.close()
      server.closeAllConnections()
    },
  }
}

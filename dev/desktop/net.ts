import type { ClientRequestConstructorOptions } from 'electron'
import { ClientRequest } from './clientRequest'
import { session } from './session'

/** Requests of the host process use the default browsing session. */
export const net = {
  request(options: string | ClientRequestConstructorOptions) {
    return new ClientRequest(
      typeof options === 'string' ? { url: options } : options,
      (...target) => session.defaultSession.connect(...target),
    )
  },
  fetch: (input: string | Request, init?: RequestInit) => session.defaultSession.fetch(input, init),
  isOnline: () => true,
}

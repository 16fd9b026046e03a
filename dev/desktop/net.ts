import type { ClientRequestConstructorOptions } from 'electron'
import { ClientRequest } from './clientRequest'
import { type Session, session } from './session'

type Options = Omit<ClientRequestConstructorOptions, 'session'> & { session?: Session }

/** Requests of the host process use the default browsing session, unless they name another one. */
export const net = {
  request(options: string | Options) {
    const { session: sender = session.defaultSession, ...request }: Options =
      typeof options === 'string' ? { url: options } : options
    return new ClientRequest(request, (...target) => sender.connect(...target))
  },
  fetch: (input: string | Request, init?: RequestInit) => session.defaultSession.fetch(input, init),
  isOnline: () => true,
}

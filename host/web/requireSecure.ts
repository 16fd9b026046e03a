import type { CheckAddress } from './redirects'

/**
 * For downloads that will be executed: allows only https:, with any redirects. Exceptions are this
 * computer and a server that the user trusts.
 */
export const requireSecure =
  (trustedServer?: string): CheckAddress =>
  ({ protocol, hostname, origin, href }) => {
    if (trustedServer && origin === new URL(trustedServer).origin) return
    const isThisComputer = /^(localhost|127(\.\d+){3}|\[::1\])$/.test(hostname)
    if (protocol === 'https:' || (protocol === 'http:' && isThisComputer)) return
    throw new Error(`Downloads must come over https:, not from ${href}`)
  }

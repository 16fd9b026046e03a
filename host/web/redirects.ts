const mostRedirects = 5

/** A redirect that the application refuses to follow. Trying again doesn't help. */
export class RedirectPolicyError extends Error {}

/** Throws for an address that a request must not go to, at first or from where it was redirected. */
export type CheckAddress = (to: URL, from?: URL) => void

/** Sends a request to where the redirects of an address lead. */
export async function followRedirects<Answer extends { status: number; location: string | null }>(
  address: string,
  check: CheckAddress,
  send: (url: string) => Promise<Answer>,
): Promise<{ url: string; hop: Answer }> {
  let url = address
  check(new URL(url))
  for (let followed = 0; ; followed += 1) {
    const hop = await send(url)
    if (!isRedirect(hop.status)) return { url, hop }
    if (followed === mostRedirects) {
      throw new RedirectPolicyError(`Exceeded ${mostRedirects} redirects starting at ${address}.`)
    }
    if (!hop.location) throw new RedirectPolicyError(`Redirect from ${url} has no Location header.`)
    const next = new URL(hop.location, url)
    check(next, new URL(url))
    url = next.href
  }
}

export const isRedirect = (status: number): boolean => [301, 302, 303, 307, 308].includes(status)

/** What is sent to a server is for that server alone, wherever it refers to. */
export const stayOnServer: CheckAddress = (to, from) => {
  const isSecured = from?.protocol === 'http:' && to.protocol === 'https:'
  if (!from || to.origin === from.origin || (isSecured && to.hostname === from.hostname)) return
  throw new RedirectPolicyError(`${from.origin} refers to another server: ${to.origin}`)
}

/**
 * What will run on this computer comes over https: only, from wherever that leads. This very
 * computer may do without, and a server that the user has chosen to trust.
 */
export const requireSecure =
  (trustedServer?: string): CheckAddress =>
  ({ protocol, hostname, origin, href }) => {
    if (trustedServer && origin === new URL(trustedServer).origin) return
    const isThisComputer = /^(localhost|127(\.\d+){3}|\[::1\])$/.test(hostname)
    if (protocol === 'https:' || (protocol === 'http:' && isThisComputer)) return
    throw new Error(`Downloads must come over https:, not from ${href}`)
  }

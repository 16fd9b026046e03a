const maxRedirects = 5

/** A redirect that must not be followed. Retrying is pointless. */
export class RedirectPolicyError extends Error {}

/** Throws if a request must not be sent to this address. `from` is set after a redirect. */
export type CheckAddress = (to: URL, from?: URL) => void

/** Sends a request and repeats it at the new address after each redirect. */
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
    if (followed === maxRedirects) {
      throw new RedirectPolicyError(`Exceeded ${maxRedirects} redirects starting at ${address}.`)
    }
    if (!hop.location) throw new RedirectPolicyError(`Redirect from ${url} has no Location header.`)
    const next = new URL(hop.location, url)
    check(next, new URL(url))
    url = next.href
  }
}

export const isRedirect = (status: number): boolean => [301, 302, 303, 307, 308].includes(status)

/** Allows redirects only within one server, so that credentials stay there. */
export const stayOnServer: CheckAddress = (to, from) => {
  const isSecured = from?.protocol === 'http:' && to.protocol === 'https:'
  if (!from || to.origin === from.origin || (isSecured && to.hostname === from.hostname)) return
  throw new RedirectPolicyError(`${from.origin} refers to another server: ${to.origin}`)
}

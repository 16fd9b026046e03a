import type { HttpAnswer, HttpGet } from './backendHttpGet'

const redirectStatuses = [301, 302, 303, 307, 308]
const maxRedirects = 5

/** A redirect that the application refuses to follow. Trying again doesn't help. */
export class RedirectPolicyError extends Error {}

export const isRedirect = (status: number): boolean => redirectStatuses.includes(status)

function checkRedirect(from: URL, to: URL, pinnedHostname: string | null): void {
  if (to.protocol !== 'http:' && to.protocol !== 'https:') {
    throw new RedirectPolicyError(
      `Redirect to ${to.protocol} is not allowed, only http: and https:.`,
    )
  }
  if (from.protocol === 'https:' && to.protocol === 'http:') {
    throw new RedirectPolicyError(
      `Redirect from HTTPS to HTTP is not allowed (${from.origin} to ${to.origin}).`,
    )
  }
  if (pinnedHostname && to.hostname !== pinnedHostname) {
    throw new RedirectPolicyError(
      `Redirect to ${to.hostname} is not allowed because a certificate fingerprint is configured for ${pinnedHostname}.`,
    )
  }
}

export async function followRedirects(
  request: HttpGet,
  address: string,
  pinnedHostname: string | null,
  signal: AbortSignal,
): Promise<{ url: string; hop: HttpAnswer }> {
  let url = address
  for (let followed = 0; ; followed += 1) {
    const hop = await request(url, { signal })
    if (!isRedirect(hop.status)) return { url, hop }
    if (followed === maxRedirects) {
      throw new RedirectPolicyError(`Exceeded ${maxRedirects} redirects starting at ${address}.`)
    }
    if (!hop.location) throw new RedirectPolicyError(`Redirect from ${url} has no Location header.`)
    const next = new URL(hop.location, url)
    checkRedirect(new URL(url), next, pinnedHostname)
    url = next.href
  }
}

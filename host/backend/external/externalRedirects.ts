import { followRedirects, RedirectPolicyError } from '../../web/redirects'
import type { HttpAnswer, HttpGet } from '../backendHttpGet'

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

/** Follows a backend's redirects. They may lead to other servers, so the secret isn't sent. */
export const findBackend = (
  request: HttpGet,
  address: string,
  pinnedHostname: string | null,
  signal: AbortSignal,
): Promise<{ url: string; hop: HttpAnswer }> =>
  followRedirects(
    address,
    (to, from) => from && checkRedirect(from, to, pinnedHostname),
    (url) => request(url, { signal }),
  )

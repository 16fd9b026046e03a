import type { MessageDescriptor } from 'react-intl'
import { hoxAccountMessages as messages } from './messages'

/**
 * Address of a site's agent, from whatever people copy out of a browser or a note. Undefined for an
 * address that no window could connect to.
 */
export function normalizeHoxSiteUrl(text: string): string | undefined {
  const typed = text.trim()
  const address = /^[a-z]+:\/\//i.test(typed) ? typed : `http://${typed}`
  if (!typed || !URL.canParse(address)) return undefined
  const { protocol, origin, pathname, search, hash } = new URL(address)
  const path = pathname.replace(/\/+$/, '')
  if (!/^https?:$/.test(protocol) || search || hash || /\/acp$/i.test(path)) return undefined
  return origin + (path === '' ? '/desk' : path.replace(/\/qem$/i, '/desk'))
}

/** Checks the typed connection: returns its address, or a message about what is wrong. */
export function readSite(
  url: string,
  fingerprint: string,
): { address: string } | { fault: MessageDescriptor } {
  if (!url.trim()) return { fault: messages.errRequired }
  const address = normalizeHoxSiteUrl(url)
  if (!address) return { fault: messages.errInvalidUrl }
  const hasCertificate = address.startsWith('https:')
  if (fingerprint.trim() && !hasCertificate) return { fault: messages.errFingerprintHttps }
  return { address }
}

/** Origin of the site named in a link; empty when that isn't a web address. */
export function toPresetSite(site: string | null): string {
  if (!site || !URL.canParse(site)) return ''
  const { protocol, origin } = new URL(site)
  return /^https?:$/.test(protocol) ? origin : ''
}

import type { MessageDescriptor } from 'react-intl'
import { hoxAccountMessages as messages } from './messages'

/**
 * Where the agent of a site is reached, from whatever people copy out of a browser or a note.
 * Undefined for an address on which no window could open.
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

/** The typed connection's address, or what is wrong with it. */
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

/** The site that a link has led here with. */
export function toPresetSite(site: string | null): string {
  if (!site || !URL.canParse(site)) return ''
  const { protocol, origin } = new URL(site)
  return /^https?:$/.test(protocol) ? origin : ''
}

import { withoutTrailingSlashes } from '../../webAddress'

/** Validates the base address and removes trailing slashes, so that paths can be appended. */
export function normalizeExternalBackendUrl(text: string): string {
  const trimmed = text.trim()
  if (!trimmed) throw new Error('External ACP backend URL is required')
  const url = new URL(trimmed)
  if (url.protocol !== 'http:' && url.protocol !== 'https:') {
    throw new Error(`External ACP backend URL must use http: or https:, got ${url.protocol}`)
  }
  if (url.search || url.hash) {
    throw new Error('External ACP backend URL must not include query parameters or fragments')
  }
  const path = withoutTrailingSlashes(url.pathname)
  if (path.endsWith('/acp')) {
    throw new Error('External ACP backend URL must be the base URL before /acp')
  }
  return url.origin + path
}

/** Base address for a redirected `/status` address; null when that doesn't end in `/status`. */
export function baseOfStatusUrl(address: string): string | null {
  const url = new URL(address)
  const path = withoutTrailingSlashes(url.pathname)
  return path.endsWith('/status') ? url.origin + path.slice(0, -'/status'.length) : null
}

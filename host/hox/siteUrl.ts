import type { HoxSite } from '../../bridge/records/hox'
import { withoutTrailingSlashes } from '../webAddress'

/** Derives a site's backend and pages from any address that users copy. Throws if it is invalid. */
export function parseHoxSiteUrl(text: string): HoxSite {
  const typed = text.trim()
  const { protocol, origin, pathname } = new URL(
    /^https?:\/\//i.test(typed) ? typed : `http://${typed}`,
  )
  if (!/^https?:$/.test(protocol)) throw new Error('A HOX site is reached over HTTP')
  const path = withoutTrailingSlashes(pathname)
  const sitePath = /\/(qem|desk)$/i.test(path) ? path.replace(/\/[^/]*$/, '') : ''
  return { qemBase: origin + path, hoxBase: origin + withoutTrailingSlashes(sitePath) }
}

import type { HoxMenu } from '../../bridge/records/hox'
import { errorText } from '../errors'
import { parseRecord } from '../records'
import { callServer } from '../web/callServer'
import { parseHoxSiteUrl } from './siteUrl'

const refuse = (error: string) => ({ ok: false as const, error })

/** Loads the workbench menu that a site offers to the owner of this secret. */
export async function fetchHoxMenu(site: { url?: string; secret?: string }): Promise<HoxMenu> {
  const { url, secret } = site
  if (!url?.trim()) return refuse('not-configured')
  let hoxBase: string
  try {
    hoxBase = parseHoxSiteUrl(url).hoxBase
  } catch {
    return refuse('invalid-url')
  }
  try {
    const { status, ok, text } = await callServer(`${hoxBase}/context/v1/menu`, {
      headers: { accept: 'application/json', ...(secret && { authorization: `Bearer ${secret}` }) },
      signal: AbortSignal.timeout(8000),
    })
    if (status === 401 || status === 403) return refuse('unauthorized')
    if (!ok) return refuse(`HTTP ${status}`)
    const { view, role, sections } = parseRecord(text)
    if (!Array.isArray(sections) || sections.length === 0) return refuse('empty-menu')
    return {
      ok: true,
      ...((view === 'customer' || view === 'build') && { view }),
      ...(typeof role === 'string' && { role }),
      sections,
    }
  } catch (error) {
    return refuse(errorText(error))
  }
}

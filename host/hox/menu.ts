import { net } from 'electron'
import type { HoxMenu } from '../../bridge/records/hox'
import { errorText } from '../errors'
import { isRecord } from '../records'
import { parseHoxSiteUrl } from './siteUrl'

const refuse = (error: string) => ({ ok: false as const, error })

/** The workbench that a site offers to the owner of the secret. */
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
    const response = await net.fetch(`${hoxBase}/context/v1/menu`, {
      headers: { accept: 'application/json', ...(secret && { authorization: `Bearer ${secret}` }) },
      signal: AbortSignal.timeout(8000),
    })
    if (response.status === 401 || response.status === 403) return refuse('unauthorized')
    if (!response.ok) return refuse(`HTTP ${response.status}`)
    const body: unknown = await response.json()
    const { view, role, sections } = isRecord(body) ? body : {}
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

import { log } from '../log'
import { decodePart, webAddress } from '../webAddress'

interface RecipeLink {
  /** The recipe's configuration as the link carries it; the page has the backend decode it. */
  config: string
  parameters?: Record<string, string>
}

interface HoxSiteLink {
  siteUrl: string
  version: number
}

export function parseRecipeDeeplink(link: string): RecipeLink | undefined {
  const pairs = queryPairs(link)
  const config = readConfig(link, pairs)
  if (!config) return undefined
  const parameters: Record<string, string> = {}
  for (const [name, value] of pairs) {
    if (name !== 'config' && name !== 'scheduledJob') parameters[name] = decodePart(value)
  }
  return Object.keys(parameters).length > 0 ? { config, parameters } : { config }
}

/** Name and value of each `name=value` of the query, as they are written. */
function queryPairs(link: string): [string, string][] {
  const query = link.replace(/#.*/s, '').match(/\?(.*)/s)?.[1] ?? ''
  return query.split('&').flatMap((pair): [string, string][] => {
    const equals = pair.indexOf('=')
    return equals > 0 ? [[pair.slice(0, equals), pair.slice(equals + 1)]] : []
  })
}

/**
 * A configuration is Base64, whose "+" the usual reading of a query turns into a blank. Where that
 * reading changed the text, only its percent escapes are decoded.
 */
function readConfig(link: string, pairs: [string, string][]): string | undefined {
  const usual = new URL(link).searchParams.get('config')
  if (!usual || link.includes(usual)) return usual ?? undefined
  try {
    return decodeURIComponent(pairs.find(([name]) => name === 'config')?.[1] ?? '')
  } catch (error) {
    log.error('[Main] parseRecipeDeeplink - Failed to decode:', String(error))
    return undefined
  }
}

export function parseHoxDeepLink(link: string): HoxSiteLink | undefined {
  if (!URL.canParse(link)) return undefined
  const { protocol, host, searchParams } = new URL(link)
  if (protocol !== 'qem:' || host.toLowerCase() !== 'hox') return undefined
  const site = webAddress(searchParams.get('url')?.trim() ?? '')
  // Anything beyond the origin (a user name, a path, a query) makes it no address of a site.
  if (!site || site.href !== `${site.origin}/`) return undefined
  const version = Number.parseInt(searchParams.get('v') ?? '3', 10)
  return { siteUrl: site.origin, version: version > 0 ? version : 3 }
}

/** The session of `qem://resume/<session id>`. */
export const parseResumeSessionId = (url: URL): string | undefined => idInPath(url)

/** The conversation of `qem://aqo/<conversation id>`. */
export const parseConversationId = (url: URL): string | undefined => idInPath(url)

function idInPath(url: URL): string | undefined {
  try {
    return decodeURIComponent(url.pathname.replace(/^\/+/, '')).trim() || undefined
  } catch {
    return undefined
  }
}

/** A link for the log, without the values it carries. */
export function redactLink(link: string): string {
  return link.replace(/([?&][^=&]*)=[^&]*/g, '$1=REDACTED')
}

import { log } from '../log'
import { decodePart, webAddress } from '../webAddress'

interface RecipeLink {
  /** The recipe as encoded in the link; the page asks the backend to decode it. */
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

/** Names and values of the query, not decoded. */
function queryPairs(link: string): [string, string][] {
  const query = link.replace(/#.*/s, '').match(/\?(.*)/s)?.[1] ?? ''
  return query.split('&').flatMap((pair): [string, string][] => {
    const equals = pair.indexOf('=')
    return equals > 0 ? [[pair.slice(0, equals), pair.slice(equals + 1)]] : []
  })
}

/**
 * The recipe is Base64, and `URLSearchParams` turns its "+" into blanks. If that happened, only the
 * percent escapes of the raw value are decoded.
 */
function readConfig(link: string, pairs: [string, string][]): string | undefined {
  const decoded = new URL(link).searchParams.get('config')
  if (!decoded || link.includes(decoded)) return decoded ?? undefined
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
  // A site is named by its origin alone; a link with a user name, path or query is refused.
  if (!site || site.href !== `${site.origin}/`) return undefined
  const version = Number.parseInt(searchParams.get('v') ?? '3', 10)
  return { siteUrl: site.origin, version: version > 0 ? version : 3 }
}

/** Session id in `qem://resume/<session id>`. */
export const parseResumeSessionId = (url: URL): string | undefined => idInPath(url)

/** Conversation id in `qem://aqo/<conversation id>`. */
export const parseConversationId = (url: URL): string | undefined => idInPath(url)

function idInPath(url: URL): string | undefined {
  try {
    return decodeURIComponent(url.pathname.replace(/^\/+/, '')).trim() || undefined
  } catch {
    return undefined
  }
}

/** Hides the values of a link's parameters, for the log. */
export function redactLink(link: string): string {
  return link.replace(/([?&][^=&]*)=[^&]*/g, '$1=REDACTED')
}

import type { McpAppSandboxCsp } from '../../../bridge/records/backend'

export type AppDomains = Required<McpAppSandboxCsp>

const domainsPerList = 32

const label = '[a-z\\d](?:[a-z\\d-]*[a-z\\d])?'
const host = `(?:\\*\\.)?${label}(?:\\.${label})*|\\[[\\da-f:.]+\\]`
const source = new RegExp(
  `^(?!.*://.*://)(?<scheme>(?:http|ws)s?://)?(?<host>${host})(?<port>:\\d+)?(?<path>[/?#][^\\s;,"']*)?$`,
)

/** Reduces an entry to scheme, host and port, as policies need it. Undefined when invalid. */
export function normalizeCspSource(entry: string): string | undefined {
  const match = source.exec(entry.trim().toLowerCase())
  const { scheme = '', host, port = '', path } = match?.groups ?? {}
  if (!host || Number(port.slice(1)) > 65_535 || (path && !scheme)) return undefined
  return scheme + host + port
}

/** The app supplies these lists, so their content is unchecked. */
export function normalizeDomains(declared: McpAppSandboxCsp): AppDomains {
  const normalize = (list: unknown): string[] =>
    (Array.isArray(list) ? list : [])
      .filter((entry) => typeof entry === 'string')
      .slice(0, domainsPerList)
      .flatMap((entry) => normalizeCspSource(entry) ?? [])
  return {
    connectDomains: normalize(declared.connectDomains),
    resourceDomains: normalize(declared.resourceDomains),
    frameDomains: normalize(declared.frameDomains),
    baseUriDomains: normalize(declared.baseUriDomains),
    scriptDomains: normalize(declared.scriptDomains),
  }
}

import type { McpAppRecord } from '../../../protocol/records/apps'

/** Lists each app once, in its stored position. The session's version replaces the stored one. */
export function mergeApps(stored: readonly McpAppRecord[], offered: readonly McpAppRecord[]) {
  const apps = new Map([...stored, ...offered].map((app) => [app.uri, app]))
  return [...apps.values()]
}

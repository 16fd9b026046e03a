import type { McpAppRecord } from '../../../protocol/records/apps'

/** Lists each app once. What a session says of an app holds, in the place where the app was listed. */
export function mergeApps(stored: readonly McpAppRecord[], offered: readonly McpAppRecord[]) {
  const apps = new Map([...stored, ...offered].map((app) => [app.uri, app]))
  return [...apps.values()]
}

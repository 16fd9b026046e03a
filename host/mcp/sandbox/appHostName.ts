import { createHash } from 'node:crypto'
import type { McpAppSandboxRequest } from '../../../bridge/records/backend'
import type { AppDomains } from './domains'

/**
 * Gives each app its own host name, and so its own origin: it can access neither the storage of
 * other apps nor the proxy page, whose address contains the secret. New versions keep the origin and
 * with it their data, unless they declare other domains. Otherwise an app that replaces another one
 * under its name could send the other one's data to a server of its own.
 */
export function appHostName(
  { extensionName, resourceUri }: Partial<McpAppSandboxRequest>,
  domains: AppDomains,
): string {
  const declared = Object.entries(domains).filter(([, list]) => list.length > 0)
  const identity = [
    extensionName,
    resourceUri,
    declared.map(([use, list]) => [use, list.toSorted()]),
  ]
  const digest = createHash('sha256').update(JSON.stringify(identity)).digest('hex')
  return `app-${digest.slice(0, 32)}.localhost`
}

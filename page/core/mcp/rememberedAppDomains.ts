import { z } from 'zod'
import type { McpAppSandboxCsp } from '../../../bridge/records/backend'
import { createStoredRecord } from '../storedRecord'

const mostApps = 100

const domains = createStoredRecord(
  'qem.appDomains',
  z.record(z.string(), z.array(z.string())),
  mostApps,
)

interface App {
  extensionName: string
  resourceUri: string
}

const idOf = ({ extensionName, resourceUri }: App) => `${extensionName} ${resourceUri}`

/**
 * The domains that an app last declared. Stored copies of apps come without them, and with other
 * domains an app doesn't find its data.
 */
export const recallAppDomains = (app: App): McpAppSandboxCsp => domains.get(idOf(app)) ?? {}

export function rememberAppDomains(app: App, declared: McpAppSandboxCsp): void {
  if (JSON.stringify(recallAppDomains(app)) !== JSON.stringify(declared))
    domains.set(idOf(app), { ...declared })
}

import { z } from 'zod'
import type { AqoUser } from '../../../bridge/records/aqo'
import { type AdapterPackage, allAdapters } from './adapterPackages'
import {
  type AdapterStatus,
  type ExtensionOperations,
  reconcileAqoAdapters,
} from './updateAdapters'

const recordKey = 'aqoAdapters.reconcile.v1'
const lockName = 'qem.aqoAccount'

const setupRecord = z.object({
  identityKey: z.string().optional(),
  /** Adapters that the server didn't distribute then. */
  notOffered: z.array(z.enum(allAdapters)).catch([]),
})

/** Key of user, server and application version. When it changes, tools are set up again. */
export function identityKey(server: string, user: AqoUser = {}, appVersion: string): string {
  const address = server.trim().replace(/\/+$/, '')
  const { protocol, host } = URL.canParse(address) ? new URL(address) : { protocol: '', host: '' }
  const name = (text: string | undefined, unknown: string) => text?.trim().toLowerCase() || unknown
  return [
    (host ? `${protocol}//${host}` : address).toLowerCase(),
    name(user.id || user.account, 'anonymous'),
    name(user.role, 'unknown'),
    `v${appVersion}`,
  ].join('|')
}

interface Account {
  server: string
  user?: AqoUser
}

const identityOf = ({ server, user }: Account) =>
  identityKey(server, user, hostBridge.getVersion() || 'unknown')

const withoutVersion = (identity: string | undefined) => identity?.replace(/\|v[^|]*$/, '')

/** True when the agent has been given the account's tools, also by another application version. */
export const isAccountConnected = (account: Account): boolean =>
  withoutVersion(readRecord().identityKey) === withoutVersion(identityOf(account))

/**
 * Gives the agent the tools of a newly signed-in account. A new application version updates them and
 * installs those that the server didn't offer before, but doesn't bring back those that the user has
 * removed. Undefined when nothing is to be done. A lock keeps several windows from doing so at once.
 */
export function connectAccount(
  account: Account,
  config: ExtensionOperations,
): Promise<Record<AdapterPackage, AdapterStatus> | undefined> {
  return navigator.locks.request(lockName, async () => {
    const before = readRecord()
    if (before.identityKey === identityOf(account)) return undefined
    const wanted = isAccountConnected(account) ? before.notOffered : allAdapters
    const statuses = await reconcileAqoAdapters(account.server, config, wanted)
    if (!Object.values(statuses).includes('failed')) {
      const appVersion = hostBridge.getVersion() || 'unknown'
      const notOffered = allAdapters.filter((pkg) => statuses[pkg] === 'notOffered')
      const record = { identityKey: identityOf(account), appVersion, notOffered, at: Date.now() }
      localStorage.setItem(recordKey, JSON.stringify(record))
    }
    return statuses
  })
}

/** Waits until no window is setting up an account's tools. */
export const waitForAccountSetup = (): Promise<void> =>
  navigator.locks.request(lockName, async () => {})

/** What the last setup has stored. */
function readRecord() {
  try {
    return setupRecord.parse(JSON.parse(localStorage.getItem(recordKey) ?? '{}'))
  } catch {
    return setupRecord.parse({})
  }
}

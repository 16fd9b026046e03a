import type { AqoUser } from '../../../bridge/records/aqo'
import { isRecord } from '../../core/isRecord'
import type { AdapterPackage } from './adapterPackages'
import {
  type AdapterStatus,
  type ExtensionOperations,
  reconcileAqoAdapters,
} from './updateAdapters'

const recordKey = 'aqoAdapters.reconcile.v1'
const lockName = 'qem.aqoAccount'

/** Tells one user on one server, with one version of the application, from another. */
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

/** True once the agent was given the tools of the account. */
export const isAccountConnected = (account: Account): boolean =>
  readConnectedIdentity() === identityOf(account)

/**
 * Gives the agent the tools of a newly signed-in account; answers nothing where it has them
 * already. One window does it for all.
 */
export function connectAccount(
  account: Account,
  config: ExtensionOperations,
): Promise<Record<AdapterPackage, AdapterStatus> | undefined> {
  return navigator.locks.request(lockName, async () => {
    if (isAccountConnected(account)) return undefined
    const statuses = await reconcileAqoAdapters(account.server, config)
    if (!Object.values(statuses).includes('failed')) {
      const appVersion = hostBridge.getVersion() || 'unknown'
      const record = { identityKey: identityOf(account), appVersion, at: Date.now() }
      localStorage.setItem(recordKey, JSON.stringify(record))
    }
    return statuses
  })
}

/** Waits while any window sets up the tools of an account. */
export const accountIsSettled = (): Promise<void> =>
  navigator.locks.request(lockName, async () => {})

function readConnectedIdentity(): string | undefined {
  try {
    const record: unknown = JSON.parse(localStorage.getItem(recordKey) ?? 'null')
    return isRecord(record) ? String(record.identityKey) : undefined
  } catch {
    return undefined
  }
}

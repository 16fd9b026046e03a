import type { RefreshOutcome } from '../../../protocol/records/providers'
import type { AcpClientHandle } from '../acp/client'
import { getAcpClient } from '../acp/connection'
import { sleep } from '../sleep'
import { type ProviderRecord, toProviderRecord } from './providerRecord'
import { requireEntry } from './providers'

const pollPeriod = 100
const longestRefresh = 30_000

function throwIfAborted(signal?: AbortSignal): void {
  if (signal?.aborted) throw new DOMException('The operation was aborted', 'AbortError')
}

async function unlessAborted<Answer>(
  signal: AbortSignal | undefined,
  ask: () => Promise<Answer>,
): Promise<Answer> {
  throwIfAborted(signal)
  const answer = await ask()
  throwIfAborted(signal)
  return answer
}

const isRefreshing = ({ started, skipped }: RefreshOutcome, wanted: string) =>
  started.includes(wanted) ||
  skipped.some(({ providerId, reason }) => providerId === wanted && reason === 'already_refreshing')

/** Polls until the backend has reloaded the provider's models. */
export async function waitForProviderRefresh(
  { qem }: Pick<AcpClientHandle, 'qem'>,
  providerId: string,
  outcome: RefreshOutcome,
  signal = new AbortController().signal,
): Promise<ProviderRecord> {
  const polls = isRefreshing(outcome, providerId) ? longestRefresh / pollPeriod : 1
  for (let poll = 1; ; poll++) {
    const entry = await unlessAborted(signal, () => requireEntry(qem, providerId))
    if (!entry.refreshing) return toProviderRecord(entry)
    await sleep(pollPeriod, signal).catch(() => throwIfAborted(signal))
    if (poll >= polls) throw new Error(`Timed out while checking ${entry.providerName}`)
  }
}

export interface ProviderCheck {
  provider: ProviderRecord
  /** False when the provider was unavailable, so that no connection was tried. */
  connectionChecked: boolean
  readinessError: string | null
}

export async function checkProvider(
  providerId: string,
  signal?: AbortSignal,
): Promise<ProviderCheck> {
  const handle = await getAcpClient()
  const { qem } = handle
  const entry = await unlessAborted(signal, () => requireEntry(qem, providerId))
  const provider = toProviderRecord(entry)
  if (!entry.available) return { provider, connectionChecked: false, readinessError: null }

  const readiness = await unlessAborted(signal, () =>
    qem.providersReadinessCheck_unstable({ providerId }),
  )
  if (!readiness.ready) {
    const readinessError = readiness.error ?? 'Provider is not ready'
    return { provider, connectionChecked: true, readinessError }
  }
  if (!entry.supportsRefresh) return { provider, connectionChecked: true, readinessError: null }

  const outcome = await qem.providersInventoryRefresh_unstable({ providerIds: [providerId] })
  const refreshed = await waitForProviderRefresh(handle, providerId, outcome, signal)
  return { provider: refreshed, connectionChecked: true, readinessError: null }
}

/** Saving an empty list of fields makes the backend refresh the provider. */
export async function refreshProviderConfig(
  providerId: string,
  signal?: AbortSignal,
): Promise<ProviderRecord> {
  const handle = await getAcpClient()
  const { refresh } = await unlessAborted(signal, () =>
    handle.qem.providersConfigSave_unstable({ providerId, fields: [] }),
  )
  return waitForProviderRefresh(handle, providerId, refresh, signal)
}

/** Error texts by which providers reject an API key. */
const refusals = [
  /\b401\b|unauthori[sz]ed|authentication/i,
  /\b(invalid|incorrect|wrong|expired|revoked)\b.{0,20}\b(key|token)\b/i,
  /\b(key|token)\b.{0,20}\b(invalid|not valid|incorrect|expired|revoked)\b/i,
]

/**
 * Throws when the provider has rejected the user's key. The backend finds out when it loads the
 * provider's models; other failures of that say nothing about the key.
 */
export async function requireAcceptedKey(providerId: string): Promise<void> {
  const handle = await getAcpClient()
  const running = { started: [providerId], skipped: [] }
  const provider = await waitForProviderRefresh(handle, providerId, running).catch(() => undefined)
  const error = provider?.last_refresh_error
  if (error && refusals.some((refusal) => refusal.test(error))) throw new Error(error)
}

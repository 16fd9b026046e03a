import type { ProviderEntry, ProviderModelEntry } from '../../../protocol/records/providers'
import { getAcpClient } from '../acp/connection'
import type { QemExtensionClient } from '../acp/extensionClient'
import { type ProviderRecord, toProviderRecord } from './providerRecord'

/** Id of the provider that runs models on the backend's machine. */
export const localProvider = 'local'

export async function listProviders(): Promise<ProviderRecord[]> {
  const { qem } = await getAcpClient()
  return (await qem.providersList_unstable({})).entries.map(toProviderRecord)
}

/** Includes providers that the user has added, which are configured but not visible in the setup. */
export const listSetupOrConfiguredProviders = async () =>
  (await listProviders()).filter((provider) => provider.visible_in_setup || provider.is_configured)

async function findEntry(qem: QemExtensionClient, providerId: string) {
  const { entries } = await qem.providersList_unstable({ providerIds: [providerId] })
  return entries.find((entry) => entry.providerId === providerId)
}

export async function requireEntry(
  qem: QemExtensionClient,
  providerId: string,
): Promise<ProviderEntry> {
  const entry = await findEntry(qem, providerId)
  if (!entry) throw new Error(`Unknown provider: ${providerId}`)
  return entry
}

export const getProvider = async (providerId: string): Promise<ProviderRecord> =>
  toProviderRecord(await requireEntry((await getAcpClient()).qem, providerId))

export const getProviderMetadata = async (providerId: string) =>
  (await getProvider(providerId)).metadata

/** Empty for a provider that the backend doesn't know. */
export async function fetchProviderModels(providerId: string): Promise<ProviderModelEntry[]> {
  const { qem } = await getAcpClient()
  return (await findEntry(qem, providerId))?.models ?? []
}

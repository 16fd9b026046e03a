import type { ProviderConfigField, ProviderCredential } from '../../../protocol/records/providers'
import { getAcpClient } from '../acp/connection'

export async function readProviderConfig(providerId: string): Promise<ProviderConfigField[]> {
  const { qem } = await getAcpClient()
  return (await qem.providersConfigRead_unstable({ providerId })).fields
}

export async function saveProviderConfig(
  providerId: string,
  fields: { key: string; value: string }[],
): Promise<void> {
  await (await getAcpClient()).qem.providersConfigSave_unstable({ providerId, fields })
}

export async function deleteProviderConfig(providerId: string): Promise<void> {
  await (await getAcpClient()).qem.providersConfigDelete_unstable({ providerId })
}

/** Resolves once the user has signed in with the provider. */
export async function authenticateProvider(providerId: string): Promise<void> {
  await (await getAcpClient()).qem.providersConfigAuthenticate_unstable({ providerId })
}

export async function listProviderSecrets(): Promise<ProviderCredential[]> {
  const { qem } = await getAcpClient()
  return (await qem.providersSecretsList_unstable({})).secrets
}

export async function deleteProviderSecret(id: string): Promise<void> {
  await (await getAcpClient()).qem.providersSecretsDelete_unstable({ id })
}

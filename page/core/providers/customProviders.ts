import type { CustomProviderSpec } from '../../../protocol/records/customProviders'
import { getAcpClient } from '../acp/connection'

/** A user-defined provider, as its form submits it. */
export interface CustomProviderPayload {
  engine: string
  display_name: string
  api_url: string
  /** When empty, the stored key stays. */
  api_key?: string | null
  models: string[]
  supports_streaming?: boolean | null
  toolshim: boolean
  respect_system_proxy?: boolean | null
  preserves_thinking?: boolean | null
  requires_auth?: boolean
  headers?: Record<string, string>
  catalog_provider_id?: string | null
  base_path?: string | null
}

const toCustomProviderRequest = (payload: CustomProviderPayload): CustomProviderSpec => ({
  engine: payload.engine,
  displayName: payload.display_name,
  apiUrl: payload.api_url,
  apiKey: payload.api_key || null,
  models: payload.models,
  supportsStreaming: payload.supports_streaming ?? null,
  headers: payload.headers,
  requiresAuth: payload.requires_auth ?? true,
  catalogProviderId: payload.catalog_provider_id ?? null,
  basePath: payload.base_path ?? null,
  preservesThinking: payload.preserves_thinking ?? null,
  respectSystemProxy: payload.respect_system_proxy ?? null,
  toolshim: payload.toolshim,
})

export async function createCustomProvider(payload: CustomProviderPayload) {
  const { qem } = await getAcpClient()
  const created = await qem.providersCustomCreate_unstable(toCustomProviderRequest(payload))
  return { provider_name: created.providerId }
}

export async function readCustomProvider(providerId: string) {
  const { qem } = await getAcpClient()
  return qem.providersCustomRead_unstable({ providerId })
}

export async function updateCustomProvider(
  providerId: string,
  payload: CustomProviderPayload,
): Promise<void> {
  const { qem } = await getAcpClient()
  await qem.providersCustomUpdate_unstable({ providerId, ...toCustomProviderRequest(payload) })
}

export async function deleteCustomProvider(providerId: string): Promise<void> {
  await (await getAcpClient()).qem.providersCustomDelete_unstable({ providerId })
}

/** Known model services, offered as templates for user-defined providers. */
export async function listProviderCatalog(format?: string) {
  const { qem } = await getAcpClient()
  return (await qem.providersCatalogList_unstable(format ? { format } : {})).providers
}

export async function getProviderCatalogTemplate(providerId: string) {
  const { qem } = await getAcpClient()
  return (await qem.providersCatalogTemplate_unstable({ providerId })).template
}

import type { CanonicalModelInfo } from '../../../protocol/records/providers'
import { getAcpClient } from '../acp/connection'
import { findThinkingEffort, type ThinkingEffort } from './modelSelection'
import { fetchProviderModels } from './providers'

export async function getCanonicalModelInfo(
  provider: string,
  model: string,
): Promise<CanonicalModelInfo | null> {
  const { qem } = await getAcpClient()
  return (await qem.providersCanonicalModelInfo_unstable({ provider, model })).modelInfo
}

/** Whether the model supports reasoning; null when unknown. */
export async function getModelReasoning(
  providerId: string,
  modelId: string,
  fallback: boolean | null = null,
): Promise<boolean | null> {
  try {
    const models = await fetchProviderModels(providerId)
    return models.find(({ id }) => id === modelId)?.reasoning ?? fallback
  } catch {
    return fallback
  }
}

/** The model that new sessions use. */
export async function readDefaultModel() {
  const { providerId, modelId } = await (await getAcpClient()).qem.defaultsRead_unstable({})
  return { providerId: providerId ?? null, modelId: modelId ?? null }
}

export async function saveDefaultModel(
  providerId: string,
  modelId: string | null = null,
): Promise<void> {
  await (await getAcpClient()).qem.defaultsSave_unstable({ providerId, modelId })
}

export async function clearDefaultModel(): Promise<void> {
  await (await getAcpClient()).qem.defaultsClear_unstable({})
}

const thinkingEffortKey = 'qemThinkingEffort'

export async function readThinkingEffort(): Promise<ThinkingEffort | null> {
  const { qem } = await getAcpClient()
  const { values } = await qem.preferencesRead_unstable({ keys: [thinkingEffortKey] })
  return findThinkingEffort(values.find(({ key }) => key === thinkingEffortKey)?.value) ?? null
}

export async function saveThinkingEffort(value: ThinkingEffort): Promise<void> {
  const { qem } = await getAcpClient()
  await qem.preferencesSave_unstable({ values: [{ key: thinkingEffortKey, value }] })
}

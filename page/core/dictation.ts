import type {
  DictationProviderInfo,
  DownloadProgress,
  LocalWhisperModel,
} from '../../protocol/records/dictation'
import { getAcpClient } from './acp/connection'

// Speech recognition by the backend, and the management of its local models.

const getClient = async () => (await getAcpClient()).qem

export const getDictationProviders = async (): Promise<Record<string, DictationProviderInfo>> =>
  (await (await getClient()).dictationConfig_unstable({})).providers

export async function transcribeDictation(
  audio: string,
  mimeType: string,
  provider: string,
): Promise<string> {
  const client = await getClient()
  return (await client.dictationTranscribe_unstable({ audio, mimeType, provider })).text
}

export const listDictationModels = async (): Promise<LocalWhisperModel[]> =>
  (await (await getClient()).dictationModelsList_unstable({})).models

export async function downloadDictationModel(modelId: string): Promise<void> {
  await (await getClient()).dictationModelsDownload_unstable({ modelId })
}

export const getDictationDownloadProgress = async (
  modelId: string,
): Promise<DownloadProgress | null> =>
  (await (await getClient()).dictationModelsDownloadProgress_unstable({ modelId })).progress

export async function cancelDictationDownload(modelId: string): Promise<void> {
  await (await getClient()).dictationModelsCancel_unstable({ modelId })
}

export async function deleteDictationModel(modelId: string): Promise<void> {
  await (await getClient()).dictationModelsDelete_unstable({ modelId })
}

/*
 * Covers the transcription of audio, the settings of dictation providers and the handling of local
 * models. Starting a download returns no result, so its progress is read through a separate call
 * with the same `modelId`, which the cancel and delete calls take too.
 */
import { z } from 'zod'
import { method, noParams, nothing } from '../method'
import { dictationProviderInfo, downloadProgress, localWhisperModel } from '../records/dictation'

const model = z.object({ modelId: z.string() })

/**
 * A progress answer reads as null both when `progress` is null and when it is missing.
 */
export const dictationMethods = {
  dictationTranscribe: method(
    'dictation/transcribe',
    z.object({ audio: z.string(), mimeType: z.string(), provider: z.string() }),
    z.object({ text: z.string() }),
  ),
  dictationConfig: method(
    'dictation/config',
    noParams,
    z.object({ providers: z.record(z.string(), dictationProviderInfo) }),
  ),
  dictationModelsList: method(
    'dictation/models/list',
    noParams,
    z.object({ models: z.array(localWhisperModel) }),
  ),
  dictationModelsDownload: method('dictation/models/download', model, nothing),
  dictationModelsDownloadProgress: method(
    'dictation/models/download/progress',
    model,
    z.object({ progress: downloadProgress.nullable().default(null) }),
  ),
  dictationModelsCancel: method('dictation/models/cancel', model, nothing),
  dictationModelsDelete: method('dictation/models/delete', model, nothing),
}

/*
 * Describes what the backend reports about dictation: providers with the models they offer, local
 * models and the state of a download. The types come from the output side of the schemas, so
 * `availableModels` is an array there even if the answer lacked it.
 */
import { z } from 'zod'
import { count } from '../kinds'

const dictationModelOption = z.object({
  id: z.string(),
  label: z.string(),
  description: z.string(),
})
export type DictationModelOption = z.output<typeof dictationModelOption>

export const dictationProviderInfo = z.object({
  configured: z.boolean(),
  host: z.string().nullish(),
  description: z.string(),
  usesProviderConfig: z.boolean(),
  settingsPath: z.string().nullish(),
  configKey: z.string().nullish(),
  modelConfigKey: z.string().nullish(),
  defaultModel: z.string().nullish(),
  selectedModel: z.string().nullish(),
  availableModels: z.array(dictationModelOption).default([]),
})
export type DictationProviderInfo = z.output<typeof dictationProviderInfo>

export const localWhisperModel = z.object({
  id: z.string(),
  label: z.string(),
  description: z.string(),
  sizeMb: count,
  downloaded: z.boolean(),
  downloadInProgress: z.boolean(),
  recommended: z.boolean(),
})
export type LocalWhisperModel = z.output<typeof localWhisperModel>

/**
 * The byte counts are whole and not negative, but `totalBytes` may be 0, so check it before
 * dividing. `progressPercent` isn't limited to 0 to 100.
 */
export const downloadProgress = z.object({
  bytesDownloaded: count,
  totalBytes: count,
  progressPercent: z.number(),
  status: z.string(),
  error: z.string().nullish(),
})
export type DownloadProgress = z.output<typeof downloadProgress>

import { z } from 'zod'

export const preferenceKey = z.enum([
  'autoCompactThreshold',
  'qemThinkingEffort',
  'voiceAutoSubmitPhrases',
  'voiceDictationProvider',
  'voiceDictationPreferredMic',
])
export type PreferenceKey = z.output<typeof preferenceKey>

export const preferenceValue = z.object({ key: preferenceKey, value: z.unknown().default(null) })
export type PreferenceValue = z.output<typeof preferenceValue>

export const defaultModel = z.object({
  providerId: z.string().nullish(),
  modelId: z.string().nullish(),
})
export type DefaultModel = z.output<typeof defaultModel>

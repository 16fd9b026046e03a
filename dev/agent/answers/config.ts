import type { PreferenceKey } from '../../../protocol/records/preferences'
import { findProvider } from '../providers/providers'
import { listTemplates, readTemplate, resetTemplate, saveTemplate } from '../sources/templates'
import { configuration, mask, secrets, storeValue } from '../state/configuration'
import type { Answers } from './answers'

type Names =
  | 'preferencesRead'
  | 'preferencesSave'
  | 'configRead'
  | 'configUpsert'
  | 'configRemove'
  | 'configReadAll'
  | 'defaultsRead'
  | 'defaultsSave'
  | 'defaultsClear'
  | 'configPromptsList'
  | 'configPromptsGet'
  | 'configPromptsSave'
  | 'configPromptsReset'

/** Names under which the configuration stores preferences. */
const preferenceNames: Record<PreferenceKey, string> = {
  autoCompactThreshold: 'QEM_AUTO_COMPACT_THRESHOLD',
  qemThinkingEffort: 'QEM_THINKING_EFFORT',
  voiceAutoSubmitPhrases: 'voice_auto_submit_phrases',
  voiceDictationProvider: 'voice_dictation_provider',
  voiceDictationPreferredMic: 'voice_dictation_preferred_mic',
}
const preferenceKeys = Object.keys(preferenceNames) as PreferenceKey[]

const readDefaults = () => {
  const { QEM_PROVIDER, QEM_MODEL } = configuration.read()
  return { providerId: QEM_PROVIDER, modelId: QEM_MODEL }
}

export const configAnswers: Pick<Answers, Names> = {
  preferencesRead: ({ keys }) => {
    const config = configuration.read()
    const wanted = keys.length > 0 ? keys : preferenceKeys
    return { values: wanted.map((key) => ({ key, value: config[preferenceNames[key]] })) }
  },
  preferencesSave: ({ values }) => {
    configuration.change((config) => {
      for (const { key, value } of values) config[preferenceNames[key]] = value
    })
  },
  configRead: ({ key, isSecret }) => {
    if (!isSecret) return { value: configuration.read()[key] }
    return { value: secrets.read()[key] === undefined ? null : mask }
  },
  configUpsert: ({ key, value, isSecret }) => storeValue({ name: key, secret: isSecret }, value),
  configRemove: ({ key, isSecret }) => storeValue({ name: key, secret: isSecret }),
  configReadAll: () => ({ config: configuration.read() }),

  defaultsRead: readDefaults,
  defaultsSave: ({ providerId, modelId }) => {
    const { defaultModel } = findProvider(providerId)
    configuration.change((config) => {
      config.QEM_PROVIDER = providerId
      config.QEM_MODEL = modelId ?? defaultModel
    })
    return readDefaults()
  },
  defaultsClear: () => {
    configuration.change((config) => {
      delete config.QEM_PROVIDER
      delete config.QEM_MODEL
    })
    return readDefaults()
  },

  configPromptsList: () => ({ prompts: listTemplates() }),
  configPromptsGet: ({ name }) => readTemplate(name),
  configPromptsSave: ({ name, content }) => {
    saveTemplate(name, content)
    return { message: `Saved ${name}` }
  },
  configPromptsReset: ({ name }) => {
    resetTemplate(name)
    return { message: `Reset ${name}` }
  },
}

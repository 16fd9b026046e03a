import {
  cancelDownload,
  deleteModel,
  downloadProgress,
  listVoiceModels,
  startDownload,
} from '../dictation/models'
import { wavSeconds } from '../dictation/recording'
import { storedValue } from '../providers/providers'
import { configuration } from '../state/configuration'
import type { Answers } from './answers'

type Names = Extract<keyof Answers, `dictation${string}`>

const hasSecret = (name: string) => storedValue({ name, secret: true }) !== undefined

export const dictationAnswers: Pick<Answers, Names> = {
  /** Can't recognise speech. The length shows that the recording arrived whole. */
  dictationTranscribe: ({ audio }) => {
    const seconds = wavSeconds(Buffer.from(audio, 'base64'))
    const heard = `I heard ${seconds.toFixed(1)} seconds of speech.`
    return { text: process.env.QEM_DICTATED_WORDS ?? heard }
  },
  dictationConfig: () => {
    const selected = configuration.read().LOCAL_WHISPER_MODEL
    return {
      providers: {
        openai: {
          configured: hasSecret('OPENAI_API_KEY'),
          description: 'Transcription by the OpenAI account of the models',
          usesProviderConfig: true,
          settingsPath: 'Settings > Models',
        },
        groq: {
          configured: hasSecret('GROQ_API_KEY'),
          description: 'Fast transcription, with an API key of its own',
          usesProviderConfig: false,
          configKey: 'GROQ_API_KEY',
        },
        local: {
          configured: listVoiceModels().some(({ id, downloaded }) => downloaded && id === selected),
          description: 'Transcription on this machine',
          usesProviderConfig: false,
          modelConfigKey: 'LOCAL_WHISPER_MODEL',
          defaultModel: 'base',
          selectedModel: typeof selected === 'string' ? selected : null,
          availableModels: listVoiceModels(),
        },
      },
    }
  },
  dictationModelsList: () => ({ models: listVoiceModels() }),
  dictationModelsDownload: ({ modelId }) => startDownload(modelId),
  dictationModelsDownloadProgress: ({ modelId }) => ({ progress: downloadProgress(modelId) }),
  dictationModelsCancel: ({ modelId }) => cancelDownload(modelId),
  dictationModelsDelete: ({ modelId }) => deleteModel(modelId),
}

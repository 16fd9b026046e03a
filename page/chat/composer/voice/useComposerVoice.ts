import { useIntl } from 'react-intl'
import type { ChatMessage, ChatState } from '../../../core/chat/messages'
import { useSetting } from '../../../core/useSetting'
import { showErrorToast } from '../../../ui/toasts/showToast'
import { chatInputMessages as texts } from '../messages'
import type { TextBoxControls } from '../textBox/textBoxControls'
import { useBackendDictation } from './useBackendDictation'
import { useGatewayDictation } from './useGatewayDictation'
import { useReadAloud } from './useReadAloud'

interface ComposerVoiceOptions {
  textBox: TextBoxControls
  /** The conversation as it was when the agent last rested. */
  messages: readonly ChatMessage[]
  chatState: ChatState
  isVisible: boolean
}

/** The voice of a composer: it dictates into the text box and reads replies aloud. */
export function useComposerVoice(options: ComposerVoiceOptions) {
  const { textBox, messages, chatState, isVisible } = options
  const { formatMessage } = useIntl()
  const settings = useSetting('kestroVoice')
  const showError = (msg: string) =>
    showErrorToast({ title: formatMessage(texts.dictationError), msg })
  const gateway = useGatewayDictation(textBox, settings, showError)
  const backend = useBackendDictation(textBox, showError)
  const readAloud = useReadAloud(settings, messages, chatState, isVisible)

  // A change of the settings doesn't take the microphone's button away.
  const isInUse = (engine: typeof gateway | typeof backend) =>
    engine.isRecording || engine.isTranscribing
  const chosen = settings?.asrEnabled ? gateway : backend
  const engine = [gateway, backend].find(isInUse) ?? chosen
  const { isRecording, isTranscribing } = engine
  const dictation = { ...engine, isShown: settings !== undefined && engine.isShown }
  return { isRecording, isTranscribing, dictation, readAloud }
}

export type ComposerVoice = ReturnType<typeof useComposerVoice>

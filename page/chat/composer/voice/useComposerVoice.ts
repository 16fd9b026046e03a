import { type ChatMessage, ChatState } from '../../../core/chat/chatMessage'
import { useIsReconnecting } from '../../../core/hooks/useIsReconnecting'
import { useSetting } from '../../../core/settings/useSetting'
import type { TextBoxControls } from '../textBox/textBoxControls'
import { useComposerDictation } from './useComposerDictation'
import { useReadAloud } from './useReadAloud'

interface ComposerVoiceOptions {
  textBox: TextBoxControls
  /** The conversation as of the agent's last idle moment. */
  messages: readonly ChatMessage[]
  chatState: ChatState
  isVisible: boolean
}

/** Dictates into the text box and reads replies aloud. */
export function useComposerVoice(options: ComposerVoiceOptions) {
  const { textBox, messages, chatState, isVisible } = options
  const settings = useSetting('kestroVoice')
  const dictation = useComposerDictation(textBox, settings, isVisible)
  // A lost connection doesn't end a turn: only the reloaded conversation shows how it went on.
  const isReconnecting = useIsReconnecting()
  const knownState = isReconnecting ? ChatState.LoadingConversation : chatState
  const readAloud = useReadAloud(settings, messages, knownState, isVisible)
  const { isRecording, isTranscribing } = dictation
  return { isRecording, isTranscribing, dictation, readAloud }
}

export type ComposerVoice = ReturnType<typeof useComposerVoice>

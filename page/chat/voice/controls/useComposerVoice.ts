import type { ChatMessage, ChatState } from '../../../core/chat/messages'
import type { TextBoxControls } from '../../composer/textBox/textBoxControls'
import type { LiveVoiceControls } from '../liveVoice'

export interface ComposerVoiceOptions {
  textBox: TextBoxControls
  /** The conversation as it was when the agent last rested. */
  messages: readonly ChatMessage[]
  chatState: ChatState
  liveVoice?: LiveVoiceControls
}

/** The voice of a composer. Its buttons draw what else it holds. */
export interface ComposerVoice {
  /** The text box is read-only meanwhile. */
  isRecording: boolean
  isTranscribing: boolean
}

/** Dictates into the text box and reads replies aloud. */
export function useComposerVoice(_options: ComposerVoiceOptions): ComposerVoice {
  return { isRecording: false, isTranscribing: false }
}

import type { LiveVoiceControls } from '../liveVoice'
import type { ComposerVoice } from './useComposerVoice'

interface Props {
  voice: ComposerVoice
  liveVoice?: LiveVoiceControls
  /** Live voice doesn't start over something that waits to be sent. */
  isComposerEmpty: boolean
}

/** Live voice, reading aloud and dictation. */
export function VoiceButtons(_props: Props) {
  return null
}

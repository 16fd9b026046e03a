import { useIntl } from 'react-intl'
import { chatInputMessages as messages } from '../messages'
import type { ComposerVoice } from './useComposerVoice'

/** Shows that dictation is recording or being transcribed. */
export function DictationBadge({ isRecording, isTranscribing }: ComposerVoice) {
  const { formatMessage } = useIntl()
  const states = [
    isRecording && formatMessage(messages.recording),
    isTranscribing && formatMessage(messages.transcribing),
  ]
  return (
    <p role="status" className="flex items-center gap-2 px-4 text-text-secondary text-xs">
      <span className="size-2 animate-pulse rounded-full bg-background-danger" />
      {states.filter(Boolean).join(' • ')}
    </p>
  )
}

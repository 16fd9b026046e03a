import { useIntl } from 'react-intl'
import { cn } from '../../../ui/cn'
import { microphoneSilent } from '../../voice/messages'
import { chatInputMessages as messages } from '../messages'
import type { ComposerVoice } from './useComposerVoice'

/** Shows that dictation is recording or being transcribed. */
export function DictationBadge({ dictation }: Pick<ComposerVoice, 'dictation'>) {
  const { formatMessage } = useIntl()
  const { isRecording, isSilent, isTranscribing } = dictation
  const states = [
    isRecording && formatMessage(messages.recording),
    isSilent && formatMessage(microphoneSilent),
    isTranscribing && formatMessage(messages.transcribing),
  ]
  return (
    <p
      role="status"
      className={cn(
        'flex items-baseline gap-2 px-4 text-xs',
        isSilent ? 'text-text-danger' : 'text-text-secondary',
      )}
    >
      <span className="size-2 shrink-0 animate-pulse rounded-full bg-background-danger" />
      {states.filter(Boolean).join(' • ')}
    </p>
  )
}

import { Mic } from 'lucide-react'
import { useIntl } from 'react-intl'
import { Button } from '../../../ui/Button'
import { cn } from '../../../ui/cn'
import { TooltipWrapper } from '../../../ui/TooltipWrapper'
import { chatInputMessages as messages } from '../messages'
import type { ComposerVoice } from './useComposerVoice'

interface Props extends Pick<ComposerVoice, 'dictation'> {
  /** Whether live voice is using the microphone. */
  isInConversation: boolean
}

export function DictationButton({ dictation, isInConversation }: Props) {
  const { formatMessage } = useIntl()
  const { isStarting, isRecording, isTranscribing, isUsable, start, stop } = dictation
  const label = formatMessage(messages.voiceDictation)
  const hint = isRecording ? [] : [formatMessage(messages.voiceDictationSendHint)]
  // A new recording would discard words that are still being transcribed.
  const isBusy = isStarting || isTranscribing
  const isDisabled = !isRecording && (!isUsable || isBusy || isInConversation)

  return (
    <TooltipWrapper
      tooltipContent={
        isUsable ? [label, ...hint].join(' • ') : formatMessage(messages.dictationNotConfigured)
      }
    >
      <Button
        shape="round"
        size="sm"
        variant={isRecording ? 'destructive' : 'ghost'}
        aria-label={label}
        aria-pressed={isRecording}
        aria-disabled={isDisabled}
        data-testid="chat-dictation-button"
        className={cn(
          'aria-disabled:cursor-not-allowed aria-disabled:opacity-50',
          isBusy && 'animate-pulse',
        )}
        onClick={() => {
          if (isRecording) void stop()
          else if (!isDisabled) void start()
        }}
      >
        <Mic />
      </Button>
    </TooltipWrapper>
  )
}

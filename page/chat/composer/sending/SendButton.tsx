import { ArrowUp, LoaderCircle, Square } from 'lucide-react'
import { useIntl } from 'react-intl'
import { ChatState } from '../../../core/chat/chatMessage'
import { Button } from '../../../ui/Button'
import { TooltipWrapper } from '../../../ui/TooltipWrapper'
import { useAttachments } from '../attachments/attachmentStore'
import { useDraftPart } from '../drafts'
import { chatInputMessages as messages } from '../messages'
import type { ComposerVoice } from '../voice/useComposerVoice'
import { hasReadyAttachment, isAnyLoading } from './buildSubmission'

interface Props {
  chat: string
  chatState: ChatState
  /** Whether the session accepts messages. */
  isReady: boolean
  /** Whether the session for a first message is being created. */
  isCreatingSession: boolean
  voice: ComposerVoice
  onSend: () => void
  /** Undefined while there is nothing to stop. */
  onStop?: () => void
}

/** Sends the composer's content. If it is empty, the button stops the running turn. */
export function SendButton(props: Props) {
  const { chat, chatState, isReady, isCreatingSession, voice, onSend, onStop } = props
  const { formatMessage } = useIntl()
  const { images, files } = useAttachments(chat)
  const hasText = useDraftPart(chat, (text) => text.trim() !== '')
  const hasContent = hasText || hasReadyAttachment({ images, files })

  if (onStop && !hasContent)
    return (
      <TooltipWrapper tooltipContent={formatMessage(messages.stop)}>
        <Button shape="round" size="sm" aria-label={formatMessage(messages.stop)} onClick={onStop}>
          <Square className="size-3 fill-current" />
        </Button>
      </TooltipWrapper>
    )

  const obstacles = [
    [!isReady, messages.waitingForCancellation],
    [isAnyLoading(images), messages.waitingForImages],
    [isAnyLoading(files), messages.processingDroppedFiles],
    [voice.isRecording, messages.recording],
    [voice.isTranscribing, messages.transcribing],
    [chatState === ChatState.RestartingAgent, messages.restartingSession],
    [!hasContent, messages.typeMessage],
  ] as const
  const obstacle = obstacles.find(([isInTheWay]) => isInTheWay)?.[1]
  return (
    <TooltipWrapper tooltipContent={formatMessage(obstacle ?? messages.send)}>
      {/* A disabled button itself shows no tooltip. */}
      <span>
        <Button
          shape="round"
          size="sm"
          aria-label={formatMessage(messages.send)}
          disabled={obstacle !== undefined || isCreatingSession}
          onClick={onSend}
        >
          {isCreatingSession ? <LoaderCircle className="animate-spin" /> : <ArrowUp />}
        </Button>
      </span>
    </TooltipWrapper>
  )
}

import { useIntl } from 'react-intl'
import { ChatState } from '../../core/chat/messages'
import { playOnce } from '../../ui/playOnce'
import { formatElapsedClock, useElapsedSeconds } from './elapsed'
import { GlyphSpinner } from './GlyphSpinner'
import { loadingQemMessages as texts } from './messages'

const stateTexts = {
  [ChatState.LoadingConversation]: texts.loadingConversation,
  [ChatState.Thinking]: texts.thinking,
  [ChatState.Streaming]: texts.streaming,
  [ChatState.WaitingForUserInput]: texts.waiting,
  [ChatState.Compacting]: texts.compacting,
  [ChatState.Idle]: texts.idle,
  [ChatState.RestartingAgent]: texts.restartingAgent,
}

interface Props {
  /** Takes the place of the state's own text. */
  message?: string
  chatState?: ChatState
  /** When that began. With it, the running time shows too. */
  start?: number
}

/** What the agent is doing, and for how long. */
export function LoadingIndicator({ message, chatState = ChatState.Idle, start }: Props) {
  const { formatMessage } = useIntl()
  const seconds = useElapsedSeconds(start)
  const text = message || formatMessage(stateTexts[chatState])
  return (
    <div
      role="status"
      data-testid="loading-indicator"
      {...playOnce}
      className="flex min-w-0 animate-[slide-in_200ms_ease-out] items-center gap-1.5 text-muted text-sm"
    >
      <GlyphSpinner interval={chatState === ChatState.Streaming ? 300 : 600} />
      <span data-testid="loading-indicator-text" title={text} className="truncate">
        {text}
      </span>
      {start !== undefined && (
        // The time is to be seen, not to be read out every second.
        <span
          aria-hidden="true"
          data-testid="loading-indicator-elapsed"
          className="shrink-0 tabular-nums"
        >
          （{formatElapsedClock(seconds)}）
        </span>
      )}
    </div>
  )
}

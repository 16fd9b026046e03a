import { useIntl } from 'react-intl'
import { ChatState } from '../../core/chat/messages'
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
  showElapsed?: boolean
}

/** What the agent is doing, and for how long. */
export function LoadingIndicator({
  message,
  chatState = ChatState.Idle,
  showElapsed = false,
}: Props) {
  const { formatMessage } = useIntl()
  const seconds = useElapsedSeconds(showElapsed)
  const text = message || formatMessage(stateTexts[chatState])
  return (
    <div
      role="status"
      data-testid="loading-indicator"
      className="slide-in flex min-w-0 items-center gap-1.5 text-sm text-text-secondary"
    >
      <GlyphSpinner interval={chatState === ChatState.Streaming ? 300 : 600} />
      <span data-testid="loading-indicator-text" title={text} className="truncate">
        {text}
      </span>
      {showElapsed && (
        // The time is to be seen, not to be read out every second.
        <span
          aria-hidden="true"
          data-testid="loading-indicator-elapsed"
          className="shrink-0 text-text-tertiary tabular-nums"
        >
          （{formatElapsedClock(seconds)}）
        </span>
      )}
    </div>
  )
}

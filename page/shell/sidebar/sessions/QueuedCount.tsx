import { useIntl } from 'react-intl'
import { useChatQueueLength } from '../../../core/queue/useChatQueue'
import { sessionRowMessages as messages } from '../messages'

interface Props {
  sessionId: string
  onOpen: () => void
}

/** Number of messages that wait to be sent in a session; hidden when there are none. */
export function QueuedCount({ sessionId, onOpen }: Props) {
  const { formatMessage } = useIntl()
  const count = useChatQueueLength(sessionId)
  if (count === 0) return null
  const text = `${count} ${formatMessage(messages.queued)}`
  return (
    // Covers a part of the row's own button, so a click has to do the same.
    <button
      type="button"
      tabIndex={-1}
      onClick={onOpen}
      aria-label={text}
      title={text}
      data-testid={`session-queue-badge-${sessionId}`}
      className="relative min-w-4.5 shrink-0 cursor-pointer rounded-full bg-background-tertiary px-1 text-center text-[11px] text-text-quiet leading-4.5"
    >
      {count}
    </button>
  )
}

import { useIntl } from 'react-intl'
import { useChatQueueLength } from '../../../core/queue/useChatQueue'
import { messageQueueMessages as messages } from '../messages'

/** How many messages wait to be sent in a session; nothing when none does. */
export function useQueuedText(sessionId: string): string | undefined {
  const { formatMessage } = useIntl()
  const count = useChatQueueLength(sessionId)
  return count > 0 ? `${count} ${formatMessage(messages.queued)}` : undefined
}

export function QueuedCount({ sessionId }: { sessionId: string }) {
  const count = useChatQueueLength(sessionId)
  const text = useQueuedText(sessionId)
  return (
    text && (
      <span
        role="img"
        aria-label={text}
        className="min-w-4.5 shrink-0 rounded-full bg-background-tertiary px-1 text-center text-[11px] text-text-secondary leading-4.5"
      >
        {count}
      </span>
    )
  )
}

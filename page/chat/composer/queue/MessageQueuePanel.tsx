import { useEffect, useRef, useState } from 'react'
import { useIntl } from 'react-intl'
import { announce } from '../../../ui/announce'
import { CollapsedQueue } from './CollapsedQueue'
import { ExpandedQueue } from './ExpandedQueue'
import { messageQueueMessages as messages } from './messages'
import type { MessageQueue } from './useMessageQueue'

/** Queued messages: the next one in a single line, or all in a list. */
export function MessageQueuePanel({ messageQueue }: { messageQueue: MessageQueue }) {
  const { formatMessage } = useIntl()
  const [isExpanded, setIsExpanded] = useState(false)
  const count = messageQueue.queue.messages.length
  const previousCount = useRef(count)
  useEffect(() => {
    // Tells screen reader users that the text from the composer is in the queue now.
    if (count > previousCount.current)
      announce(
        formatMessage(messages.messageCount, { count, status: formatMessage(messages.waiting) }),
      )
    previousCount.current = count
  }, [count, formatMessage])
  if (count === 0) return null

  return (
    <div className="flex min-h-10 shrink-99 flex-col overflow-hidden border-border-primary border-b px-2 py-1.5 text-sm">
      {isExpanded ? (
        <ExpandedQueue messageQueue={messageQueue} onCollapse={() => setIsExpanded(false)} />
      ) : (
        <CollapsedQueue messageQueue={messageQueue} onExpand={() => setIsExpanded(true)} />
      )}
    </div>
  )
}

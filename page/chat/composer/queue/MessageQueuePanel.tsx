import { useState } from 'react'
import { QueueLine } from './QueueLine'
import { QueueList } from './QueueList'
import type { MessageQueue } from './useMessageQueue'

/** What waits until the agent is free: the next message in a line, or all of them in a list. */
export function MessageQueuePanel({ messageQueue }: { messageQueue: MessageQueue }) {
  const [isExpanded, setIsExpanded] = useState(false)
  if (messageQueue.queue.messages.length === 0) return null

  return (
    <div className="border-border-primary border-b px-2 py-1.5 text-sm">
      {isExpanded ? (
        <QueueList messageQueue={messageQueue} onCollapse={() => setIsExpanded(false)} />
      ) : (
        <QueueLine messageQueue={messageQueue} onExpand={() => setIsExpanded(true)} />
      )}
    </div>
  )
}

import { useState } from 'react'
import { QueueLine } from './QueueLine'
import { QueueList } from './QueueList'
import type { MessageQueue } from './useMessageQueue'

/** What waits until the agent is free: the next message in a line, or all of them in a list. */
export function MessageQueuePanel({ messageQueue }: { messageQueue: MessageQueue }) {
  const [isExpanded, setIsExpanded] = useState(false)
  const { queue, endEdit } = messageQueue
  if (queue.messages.length === 0) return null

  function collapse() {
    if (queue.editedId) endEdit(queue.editedId)
    setIsExpanded(false)
  }
  return (
    <div className="border-border-primary border-b px-2 py-1.5 text-sm">
      {isExpanded ? (
        <QueueList messageQueue={messageQueue} onCollapse={collapse} />
      ) : (
        <QueueLine messageQueue={messageQueue} onExpand={() => setIsExpanded(true)} />
      )}
    </div>
  )
}

import { ChevronUp } from 'lucide-react'
import { useState } from 'react'
import { useIntl } from 'react-intl'
import { Button } from '../../../ui/Button'
import { ActionButton } from '../../messages/content/ActionButton'
import { messageQueueMessages as messages } from './messages'
import { moveMessage } from './moveMessage'
import { QueuedMessageRow } from './QueuedMessageRow'
import { QueueMark } from './QueueMark'
import type { MessageQueue } from './useMessageQueue'

interface Props {
  messageQueue: MessageQueue
  onCollapse: () => void
}

export function ExpandedQueue({ messageQueue, onCollapse }: Props) {
  const { formatMessage } = useIntl()
  const { queue, clear, reorder } = messageQueue
  const [draggedId, setDraggedId] = useState<string>()
  const isAnyInFlight = queue.inFlightIds.size > 0
  const isHeldBack = queue.messages.some((message) => message.isHeldBack)
  const hasSeveral = queue.messages.length > 1

  return (
    <>
      <div className="flex h-7 shrink-0 items-center gap-2 px-2">
        <QueueMark isPaused={queue.paused} />
        <span className="font-medium">
          {formatMessage(queue.paused ? messages.queuePaused : messages.messageQueue)}
        </span>
        <span className="flex-1 text-text-secondary tabular-nums">{queue.messages.length}</span>
        {hasSeveral && (
          <Button variant="ghost" size="xs" disabled={isAnyInFlight} onClick={clear}>
            {formatMessage(messages.clearAll)}
          </Button>
        )}
        <ActionButton
          label={formatMessage(messages.collapseQueue)}
          title={formatMessage(messages.collapseQueue)}
          aria-expanded
          onClick={onCollapse}
        >
          <ChevronUp />
        </ActionButton>
      </div>
      {queue.paused && (
        <p className="px-2 pb-1 text-text-secondary text-xs">
          {formatMessage(isHeldBack ? messages.heldBack : messages.queuePausedExpanded)}
        </p>
      )}
      <ol className="thin-scrollbar max-h-72 overflow-y-auto">
        {queue.messages.map((message, index) => (
          <QueuedMessageRow
            key={message.id}
            message={message}
            index={index}
            messageQueue={messageQueue}
            isDragged={message.id === draggedId}
            onDrag={setDraggedId}
            onDrop={() => draggedId && reorder(moveMessage(queue.messages, draggedId, message.id))}
          />
        ))}
      </ol>
      {hasSeveral && (
        <p className="px-2 pt-1 text-text-secondary text-xs">
          {formatMessage(messages.dragToReorder)}
        </p>
      )}
    </>
  )
}

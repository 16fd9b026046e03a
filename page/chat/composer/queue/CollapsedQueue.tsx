import { ArrowUp, ChevronDown } from 'lucide-react'
import { useIntl } from 'react-intl'
import { detectTextDirection } from '../../markdown/detectTextDirection'
import { ActionButton } from '../../messages/content/ActionButton'
import { messageQueueMessages as messages } from './messages'
import { QueueMark } from './QueueMark'
import type { MessageQueue } from './useMessageQueue'

interface Props {
  messageQueue: MessageQueue
  onExpand: () => void
}

export function CollapsedQueue({ messageQueue: { queue, sendNow }, onExpand }: Props) {
  const { formatMessage } = useIntl()
  const { paused, inFlightIds } = queue
  const [next, ...others] = queue.messages
  const isHeldBack = queue.messages.some((message) => message.isHeldBack)
  if (!next) return null
  return (
    <>
      <div className="relative flex h-7 shrink-0 items-center gap-2 rounded-md px-2 transition-colors hover:bg-background-secondary">
        <QueueMark isPaused={paused} />
        <button
          type="button"
          aria-expanded={false}
          title={formatMessage(messages.expandQueue)}
          onClick={onExpand}
          // The pseudo-element makes the whole line clickable.
          className="shrink-0 cursor-pointer font-medium after:absolute after:inset-0 after:rounded-md focus-visible:outline-none focus-visible:after:outline-2 focus-visible:after:outline-ring-info"
        >
          {formatMessage(paused ? messages.paused : messages.messageQueue)}
        </button>
        <span className="text-text-secondary tabular-nums">{queue.messages.length}</span>
        <span
          dir={detectTextDirection(next.content)}
          title={next.content}
          className="min-w-0 flex-1 truncate text-text-secondary"
        >
          {next.content}
        </span>
        {others.length > 0 && <span className="text-text-secondary">+{others.length}</span>}
        <ActionButton
          label={formatMessage(messages.sendNow)}
          title={formatMessage(messages.sendNow)}
          disabled={inFlightIds.has(next.id)}
          onClick={() => sendNow(next.id)}
          className="relative"
        >
          <ArrowUp />
        </ActionButton>
        <ChevronDown className="size-4 shrink-0 text-text-secondary" />
      </div>
      {paused && (
        <p className="px-2 pb-0.5 text-text-secondary text-xs">
          {formatMessage(isHeldBack ? messages.heldBack : messages.queuePausedCompact)}
        </p>
      )}
    </>
  )
}

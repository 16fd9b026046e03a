import { X } from 'lucide-react'
import { useState } from 'react'
import { useIntl } from 'react-intl'
import { type ChatMessage, getMessageTextAndImages } from '../../../core/chat/chatMessage'
import { useSetting } from '../../../core/settings/useSetting'
import { isOffer } from './isOffer'
import { quickReplyMessages as messages } from './messages'

interface Props {
  isHidden: boolean
  /** The conversation as of the agent's last idle moment. */
  chatMessages: readonly ChatMessage[]
  onPick: (prompt: string) => void
}

const replies = [
  { id: 'start', message: messages.start },
  { id: 'hold', message: messages.hold },
]

/** Buttons that answer a reply in which the agent offers to do something. */
export function QuickReplies({ isHidden, chatMessages, onPick }: Props) {
  const { formatMessage } = useIntl()
  const isEnabled = useSetting('quickRepliesEnabled')
  const [dismissedKey, setDismissedKey] = useState<string>()
  const reply = chatMessages.findLast(({ metadata }) => metadata.userVisible)
  const key = `${reply?.id}:${reply?.created}`
  if (isHidden || !isEnabled || reply?.role !== 'assistant' || key === dismissedKey) return null
  if (!isOffer(getMessageTextAndImages(reply).textContent)) return null

  return (
    <fieldset
      data-testid="quick-replies"
      aria-label={formatMessage(messages.groupLabel)}
      className="flex flex-wrap items-center gap-2 px-3 pt-3"
    >
      {replies.map(({ id, message }) => {
        const prompt = formatMessage(message)
        return (
          <button
            key={id}
            type="button"
            data-testid={`quick-reply-${id}`}
            title={prompt}
            onClick={() => {
              onPick(prompt)
              setDismissedKey(key)
            }}
            className="cursor-pointer rounded-full border border-border-primary px-3 py-1 text-sm transition-colors hover:bg-background-secondary"
          >
            {prompt}
          </button>
        )
      })}
      <button
        type="button"
        data-testid="quick-reply-dismiss"
        aria-label={formatMessage(messages.dismiss)}
        title={formatMessage(messages.dismiss)}
        onClick={() => setDismissedKey(key)}
        className="grid size-7 cursor-pointer place-items-center rounded-full text-text-secondary transition-colors hover:bg-background-secondary hover:text-text-primary"
      >
        <X className="size-3.5" />
      </button>
    </fieldset>
  )
}

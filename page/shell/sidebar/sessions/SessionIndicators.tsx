import { CircleAlert, LoaderCircle } from 'lucide-react'
import { memo } from 'react'
import { useIntl } from 'react-intl'
import { sessionIndicatorsMessages as messages } from '../messages'

interface Props {
  isStreaming: boolean
  hasUnread: boolean
  hasError: boolean
}

/** Shows only the most important status: error, running or unread. */
export const SessionIndicators = memo(({ isStreaming, hasUnread, hasError }: Props) => {
  const { formatMessage } = useIntl()
  if (hasError)
    return (
      <CircleAlert
        role="img"
        aria-label={formatMessage(messages.error)}
        className="size-3.5 shrink-0 text-text-danger"
      />
    )
  if (isStreaming)
    return (
      <LoaderCircle
        role="img"
        aria-label={formatMessage(messages.streaming)}
        className="size-3.5 shrink-0 animate-spin text-text-info"
      />
    )
  if (!hasUnread) return null
  return (
    <span
      role="img"
      aria-label={formatMessage(messages.newActivity)}
      className="mx-[3px] size-2 shrink-0 rounded-full bg-background-success"
    />
  )
})

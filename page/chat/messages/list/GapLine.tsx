import { useIntl } from 'react-intl'
import { Button } from '../../../ui/Button'
import { LoadingIndicator } from '../../status/LoadingIndicator'
import { headLength, tailLength } from './hiddenMessages'
import { progressiveMessageListMessages as messages } from './messages'

interface LoadingProps {
  renderedCount: number
  totalCount: number
}

/** Placeholder for older messages that are about to be rendered. */
export function LoadingLine(counts: LoadingProps) {
  const { formatMessage } = useIntl()
  return (
    <div className="message-row after-reply flex flex-col items-center gap-1">
      <LoadingIndicator message={formatMessage(messages.loadingMessages, { ...counts })} />
      <p className="text-text-secondary text-xs">{formatMessage(messages.searchHint)}</p>
    </div>
  )
}

interface HiddenProps {
  count: number
  onShowAll: () => void
}

/** Placeholder for hidden messages, with a button that shows them. */
export function HiddenMessagesLine({ count, onShowAll }: HiddenProps) {
  const { formatMessage } = useIntl()
  const counts = { head: headLength, tail: tailLength, count }
  return (
    <p className="message-row after-reply text-center text-muted text-sm">
      {formatMessage(messages.hiddenMessages, counts)}{' '}
      <Button variant="link" size="xs" onClick={onShowAll}>
        {formatMessage(messages.showAllMessages)}
      </Button>
    </p>
  )
}

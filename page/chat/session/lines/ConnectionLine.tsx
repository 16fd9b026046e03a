/*
 * Shows one line about the connection, or nothing while it is up.
 */
import { useIntl } from 'react-intl'
import { baseChatMessages as messages } from '../messages'
import { NoteLine } from './NoteLine'

interface Props {
  isOffline: boolean
  isReconnecting: boolean
}

export function ConnectionLine({ isOffline, isReconnecting }: Props) {
  const { formatMessage } = useIntl()
  // Being offline comes first, so with both flags set only the offline warning appears and not the
  // reconnecting line.
  if (isOffline)
    return (
      <NoteLine role="status" tone="warning">
        {formatMessage(messages.networkOffline)}
      </NoteLine>
    )
  if (isReconnecting)
    return <NoteLine role="status">{formatMessage(messages.reconnecting)}</NoteLine>
  return null
}

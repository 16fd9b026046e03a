import { useIntl } from 'react-intl'
import { baseChatMessages as messages } from '../messages'
import { NoteLine } from './NoteLine'

interface Props {
  isOffline: boolean
  isReconnecting: boolean
}

export function ConnectionLine({ isOffline, isReconnecting }: Props) {
  const { formatMessage } = useIntl()
  if (isOffline) return <NoteLine tone="warning">{formatMessage(messages.networkOffline)}</NoteLine>
  if (isReconnecting) return <NoteLine>{formatMessage(messages.reconnecting)}</NoteLine>
  return null
}

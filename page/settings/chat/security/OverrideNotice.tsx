/*
 * Shows one line telling the user that the organisation has fixed the setting.
 */
import { useIntl } from 'react-intl'
import { securityToggleMessages as messages } from './messages'

export function OverrideNotice() {
  const { formatMessage } = useIntl()
  return <p className="mt-1 text-text-primary">{formatMessage(messages.overrideNotice)}</p>
}

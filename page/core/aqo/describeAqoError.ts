import type { IntlShape } from 'react-intl'
import { aqoErrorMessages as messages } from './messages'

/** What to tell about a failed call of the platform. The host marks the ones that never got there. */
export const describeAqoError = (error: string, { formatMessage }: IntlShape): string =>
  error.startsWith('network::') ? formatMessage(messages.errNetwork) : error

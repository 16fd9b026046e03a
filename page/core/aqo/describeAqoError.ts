import type { IntlShape } from 'react-intl'
import { getErrorMessage } from '../errors'
import { aqoErrorMessages as messages } from './messages'

/** The host marks calls that never reached the platform. */
const isUnreached = (error: string) => error.startsWith('network::')

export const isNetworkFailure = (error: unknown) => isUnreached(getErrorMessage(error))

/** What to tell about a failed call of the platform. */
export const describeAqoError = (error: string, { formatMessage }: IntlShape): string =>
  isUnreached(error) ? formatMessage(messages.errNetwork) : error

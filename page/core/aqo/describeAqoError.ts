import type { IntlShape } from 'react-intl'
import { getErrorMessage } from '../errors'
import { aqoErrorMessages as messages } from './messages'

/** The host puts `network::` before the error of a call that never reached the platform. */
const isUnreached = (error: string) => error.startsWith('network::')

export const isNetworkFailure = (error: unknown) => isUnreached(getErrorMessage(error))

/** Message for the user about a failed call to the platform. */
export const describeAqoError = (error: string, { formatMessage }: IntlShape): string =>
  isUnreached(error) ? formatMessage(messages.errNetwork) : error

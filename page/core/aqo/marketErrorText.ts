import type { IntlShape } from 'react-intl'
import { getErrorMessage } from '../errors'
import { describeAqoError } from './describeAqoError'
import { aqoErrorMessages } from './messages'

/** Message for the user about a failed call to the skill market. */
export function aqoMarketErrorText(error: unknown, intl: IntlShape): string {
  const text = getErrorMessage(error)
  if (text.includes('AQO_TIMEOUT')) return intl.formatMessage(aqoErrorMessages.timeoutHint)
  // The host's errors begin like this when a server sent no complete reply.
  const isUnreached = /^AQO request failed: (?!AQO response too large)/.test(text)
  return isUnreached
    ? intl.formatMessage(aqoErrorMessages.errNetwork)
    : describeAqoError(text, intl)
}

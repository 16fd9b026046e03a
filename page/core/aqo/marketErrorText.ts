import type { IntlShape } from 'react-intl'
import { getErrorMessage } from '../errors'
import { describeAqoError } from './describeAqoError'
import { aqoErrorMessages } from './messages'

/** What to tell about a call of the skill market that brought nothing. */
export function aqoMarketErrorText(error: unknown, intl: IntlShape): string {
  const text = getErrorMessage(error)
  if (text.includes('AQO_TIMEOUT')) return intl.formatMessage(aqoErrorMessages.timeoutHint)
  // So begins whatever the host tells of a server that gave it no whole answer.
  const isUnreached = /^AQO request failed: (?!AQO response too large)/.test(text)
  return isUnreached
    ? intl.formatMessage(aqoErrorMessages.errNetwork)
    : describeAqoError(text, intl)
}

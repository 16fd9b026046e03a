import type { IntlShape } from 'react-intl'
import { describeAqoError } from '../../core/aqo/describeAqoError'
import { getErrorMessage } from '../../core/errors'

/** Error with a message in the user's language. */
export class WordedError extends Error {
  override name = 'WordedError'

  constructor(readonly toText: (intl: IntlShape) => string) {
    super('See its text')
  }
}

/** Message for the user about a failure of the team chat. */
export const describeFailure = (error: unknown, intl: IntlShape): string =>
  error instanceof WordedError ? error.toText(intl) : describeAqoError(getErrorMessage(error), intl)

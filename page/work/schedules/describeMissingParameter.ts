import type { IntlShape } from 'react-intl'
import type { RecipeDraft } from '../../../protocol/records/recipes'
import { missingDefault } from './dialog/messages'

/**
 * Says which parameter keeps a recipe from running unattended, and what to do about it. Undefined if
 * none does.
 */
export function describeMissingParameter(
  { parameters }: RecipeDraft,
  { formatMessage }: IntlShape,
): string | undefined {
  const missing = parameters?.find(
    ({ requirement, default: value }) => requirement !== 'optional' && !value,
  )
  return missing && formatMessage(missingDefault, { parameter: missing.key })
}

import type { IntlShape, MessageDescriptor } from 'react-intl'
import { aqoErrorMessages } from '../../../../core/aqo/messages'
import { getErrorMessage } from '../../../../core/errors'
import { aqoAccountMessages as messages } from '../messages'

const texts: Partial<Record<string, MessageDescriptor>> = {
  invalid_phone: messages.errPhone,
  rate_limited: messages.errRate,
  invalid_credentials: messages.errInvalid,
  network: aqoErrorMessages.errNetwork,
  cli_unavailable: messages.errCli,
  invalid_server: messages.errServer,
  cli_write_failed: messages.errWrite,
}

/** Errors that the platform explains better than our own texts. */
const toldByPlatform = new Set(['rate_limited', 'server_error', 'invalid_credentials'])

/** Message for the user about a failed sign-in. The host's errors have the form `code::detail`. */
export function aqoErrorText(error: unknown, { formatMessage }: IntlShape): string {
  const text = getErrorMessage(error)
  const [code = ''] = text.split('::', 1)
  const detail = text.slice(code.length + 2)
  if (detail && toldByPlatform.has(code)) return detail
  const known = texts[code]
  return known ? formatMessage(known) : formatMessage(messages.errGeneric)
}

import type { MessageDescriptor } from 'react-intl'
import { aqoMarketMessages as messages } from './messages'

export const isWebAddress = (address: string): boolean =>
  URL.canParse(address) && /^https?:$/.test(new URL(address).protocol)

/** Checks the form of a token before any server is asked. Undefined when it is fine. */
export function findTokenFault(token: string): MessageDescriptor | undefined {
  if (/^aqo_[0-9a-f]{20,96}$/.test(token)) return undefined
  return token.startsWith('aqo_') ? messages.tokenFormatHint : messages.invalidToken
}

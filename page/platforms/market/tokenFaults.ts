import type { MessageDescriptor } from 'react-intl'
import { aqoMarketMessages as messages } from './messages'

export const isWebAddress = (address: string): boolean =>
  URL.canParse(address) && /^https?:$/.test(new URL(address).protocol)

/** What is wrong with a token by its looks, before any server is asked. */
export function findTokenFault(token: string): MessageDescriptor | undefined {
  if (/^aqo_[0-9a-f]{20,96}$/.test(token)) return undefined
  return token.startsWith('aqo_') ? messages.tokenFormatHint : messages.invalidToken
}

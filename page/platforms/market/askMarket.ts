import type { IntlShape } from 'react-intl'
import type { AqoApiCall } from '../../../bridge/records/aqo'
import { type AqoAnswer, askAqoTool } from '../../core/aqo/callAqoTool'
import { askWithToken } from '../../core/aqo/marketToken'
import { aqoErrorMessages } from '../../core/aqo/messages'
import { aqoMarketMessages as messages } from './messages'

/** Server to call and a token for it; without a token the signed-in user's is used. */
export interface MarketAccess {
  serverUrl: string
  token?: string
}

/** Calls a tool and returns its result. The errors it throws tell the user what to do. */
export async function askMarket(
  { serverUrl, token }: MarketAccess,
  tool: AqoApiCall['tool'],
  { formatMessage }: IntlShape,
): Promise<unknown> {
  const answer = await (token ? askWithToken({ serverUrl, token }, tool) : askAqoTool(tool))
  const { status, body } = answer
  const isRefused = status === 401 || status === 403
  if (body?.ok === true && !isRefused) return body.data
  if (status >= 500)
    throw new Error(`${formatMessage(aqoErrorMessages.errNetwork)} (HTTP ${status})`)
  if (token)
    throw new Error(describeRefusal(answer, isRefused, formatMessage(messages.invalidToken)))
  const isUnverified = isRefused || tool === 'whoami'
  throw new Error(isUnverified ? formatMessage(messages.sessionVerifyFailed) : `HTTP ${status}`)
}

function describeRefusal({ status, body }: AqoAnswer, isRefused: boolean, invalidToken: string) {
  if (!body) return `HTTP ${status}`
  const reason = typeof body.error === 'string' ? body.error : ''
  if (!isRefused) return reason || `HTTP ${status}`
  return reason ? `${invalidToken} (${reason})` : invalidToken
}

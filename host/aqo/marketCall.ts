import type { AqoApiCall, RawAnswer } from '../../bridge/records/aqo'
import { errorText } from '../errors'
import { callServer } from '../web/callServer'

const maxAnswerLength = 1_000_000

/** Calls a server that the user names, with an API token instead of the sign-in. */
export async function callMarket({ tool, serverUrl, token }: AqoApiCall): Promise<RawAnswer> {
  const isAllowedTool = tool === 'whoami' || tool === 'skill_list'
  if (!isAllowedTool || !isFilled(serverUrl) || !isFilled(token)) {
    throw new Error('aqo-api-call: invalid arguments')
  }
  const endpoint = endpointOf(serverUrl.trim())
  const signal = AbortSignal.timeout(10_000)
  try {
    const { status, text: body } = await callServer(endpoint, {
      method: 'POST',
      headers: {
        'Content-Type': 'application/json',
        'X-API-Token': token.trim(),
        'X-AQO-Client': 'qem',
      },
      body: JSON.stringify({ tool }),
      signal,
    })
    if (body.length > maxAnswerLength) throw new Error('AQO response too large')
    return { status, body }
  } catch (error) {
    throw new Error(`AQO request failed: ${signal.aborted ? 'AQO_TIMEOUT' : errorText(error)}`)
  }
}

const isFilled = (text: unknown): text is string => typeof text === 'string' && text.trim() !== ''

function endpointOf(address: string): string {
  if (!URL.canParse(address)) throw new Error('Invalid AQO server URL')
  const { protocol, origin, pathname, href } = new URL(address)
  if (!/^https?:$/.test(protocol)) throw new Error('AQO server URL must use http(s)')
  return /\/api\/?$/.test(pathname) ? href : `${origin}/api`
}

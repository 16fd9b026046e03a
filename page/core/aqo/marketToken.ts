import type { AqoApiCall } from '../../../bridge/records/aqo'
import { type AqoAnswer, readAqoAnswer } from './callAqoTool'
import {
  type AqoMarketCatalog,
  loadAqoMarketCatalog,
  saveAqoMarketCatalog,
  toAqoMarketCatalog,
} from './marketCatalog'

/** A token that the user has pasted, with the only server that it may be sent to. */
type PastedToken = Omit<AqoApiCall, 'tool'>

/** Token that the skill market was last connected with. Gone when the window closes. */
let current: PastedToken | undefined

export function keepPastedToken(token: PastedToken | undefined): void {
  current = token
}

export const askWithToken = async (
  token: PastedToken,
  tool: AqoApiCall['tool'],
): Promise<AqoAnswer> => readAqoAnswer(await hostBridge.aqoApiCall({ ...token, tool }))

/** Reloads the skill catalogue. Undefined when the stored one wasn't loaded with a pasted token. */
export async function refreshAqoMarketCatalog(): Promise<AqoMarketCatalog | undefined> {
  const stored = await loadAqoMarketCatalog()
  const token = current
  if (!token || stored?.serverUrl !== token.serverUrl) return undefined
  const { status, body: { ok, data, error } = {} } = await askWithToken(token, 'skill_list')
  if (status === 401 || status === 403 || ok !== true)
    throw new Error(typeof error === 'string' && error ? error : `HTTP ${status}`)
  // The user may have connected the market in another way meanwhile.
  if (current !== token) return undefined
  const catalog = toAqoMarketCatalog(token.serverUrl, data)
  await saveAqoMarketCatalog(catalog)
  return catalog
}

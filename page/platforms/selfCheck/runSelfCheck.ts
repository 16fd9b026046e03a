/*
 * Runs the self-check and builds its report: first the model, then whatever the platform mode
 * calls for. In `hox` mode the site's sign-in is probed and the adapters are skipped; otherwise
 * the Aqo sign-in decides whether the adapters are checked and repaired. Failed probes become
 * items with a status and code, which `describeItem` later words. `checkAdapters` gets `isManual`,
 * since a check in the background repairs less.
 */
import type { ExternalQemd } from '../../../bridge/settings'
import { getErrorMessage } from '../../core/errors'
import { isRecord } from '../../core/isRecord'
import { readDefaultModel } from '../../core/providers/models'
import { getPlatformMode, readExternalQemd } from '../../core/session/platformMode'
import { checkAdapters, type Operations } from './checkAdapters'
import type { SelfCheckItem, SelfCheckReport } from './report'

/** Checks whether the agent has a model, a sign-in and its tools, and repairs what it can. */
export async function runSelfCheck(
  config: Operations,
  isManual: boolean,
): Promise<SelfCheckReport> {
  // The order of the items is the order in the report, with the model first.
  const items = [await checkModel(), ...(await checkPlatform(config, isManual))]
  return {
    at: Date.now(),
    items,
    fixedCount: items.filter(({ status }) => status === 'fixed').length,
    needsAction: items.some(
      ({ status, actionable }) => status === 'warn' || status === 'error' || actionable,
    ),
  }
}

export async function isModelConnected(): Promise<boolean> {
  // A failed read counts as no provider, so it yields a warning and the other checks still run.
  const { providerId } = await readDefaultModel().catch(() => ({ providerId: null }))
  return Boolean(providerId?.trim())
}

const checkModel = async (): Promise<SelfCheckItem> =>
  (await isModelConnected())
    ? { id: 'model', status: 'ok' }
    : { id: 'model', status: 'warn', code: 'no_provider' }

const skipAdapters = (code: string): SelfCheckItem[] =>
  (['aqo-mcp', 'hox-mcp'] as const).map((id) => ({ id, status: 'skipped', code }))

async function checkPlatform(config: Operations, isManual: boolean): Promise<SelfCheckItem[]> {
  const site = await readExternalQemd()
  if (getPlatformMode(site) === 'hox') {
    return [await checkHoxLogin(site), ...skipAdapters('wrong_mode')]
  }
  const { loggedIn, needRelogin, server, user } = await hostBridge.aqoGetStatus()
  if (!loggedIn) {
    const code = needRelogin ? 'expired' : 'not_logged_in'
    const login: SelfCheckItem = { id: 'login', status: 'skipped', code, actionable: true }
    return [login, ...skipAdapters('not_logged_in')]
  }
  // The result doesn't stop the adapter check: with an expired session the report can read `warn
  // expired`, `ok`, `ok`.
  const login = await checkAqoLogin()
  // A site's agent has tools of its own.
  if (appConfig.get('QEM_EXTERNAL_BACKEND')) return [login, ...skipAdapters('wrong_mode')]
  return [login, ...(await checkAdapters({ server, user }, config, isManual))]
}

async function checkHoxLogin({ url, secret }: ExternalQemd): Promise<SelfCheckItem> {
  const id = 'hox-login'
  const address = url.trim()
  // A secret of blanks counts as missing, and the site isn't called.
  if (!address || !secret.trim()) {
    return { id, status: 'skipped', code: 'hox_not_configured', actionable: true }
  }
  try {
    const { ok, code, detail } = await hostBridge.hoxProbe({ url: address, secret: secret.trim() })
    if (ok) return { id, status: 'ok', detail: address }
    if (code === 'unauthorized') return { id, status: 'warn', code: 'hox_expired', detail: address }
    return { id, status: 'error', code: 'hox_unreachable', detail: detail || address }
  } catch (error) {
    return { id, status: 'error', code: 'hox_unreachable', detail: getErrorMessage(error) }
  }
}

async function checkAqoLogin(): Promise<SelfCheckItem> {
  const id = 'login'
  try {
    const { status, body } = await hostBridge.aqoSessionApiCall('whoami')
    // Comes before the parsed answer is judged, as a refusal may have an empty body.
    if (status === 401 || status === 403) return { id, status: 'warn', code: 'expired' }
    const answer = parse(body)
    // A 200 whose body isn't a JSON object with `ok: true` ends here too, as `http_200`.
    if (status !== 200 || answer.ok !== true) {
      return { id, status: 'error', code: `http_${status}` }
    }
    // The user may be nested or be the data itself: both `{ user: { name: 'Mei' } }` and `{ name:
    // 'Mei' }` give “Mei”.
    const { user = answer.data } = isRecord(answer.data) ? answer.data : {}
    const { name, role_label, role } = isRecord(user) ? user : {}
    return { id, status: 'ok', detail: [name, role_label || role].filter(Boolean).join(' · ') }
  } catch {
    // Reached when the call itself fails; `parse` catches malformed JSON on its own.
    return { id, status: 'error', code: 'network' }
  }
}

function parse(body: string): Record<string, unknown> {
  try {
    const answer: unknown = JSON.parse(body)
    return isRecord(answer) ? answer : {}
  } catch {
    return {}
  }
}

/*
 * Runs `connectMarket` against a faked `hostBridge` and looks at the last progress it reported.
 * The first table covers refusals, servers that are down and a timeout, and expects advice for the
 * user; the second covers the two shapes in which a server may return the user. The real message
 * texts are used, so rewording one can break a case.
 */
import { createIntl } from 'react-intl'
import { expect, test, vi } from 'vitest'
import type { RawAnswer } from '../../../bridge/records/aqo'
import { connectMarket, type MarketProgress } from './connectMarket'

const serverUrl = 'https://aqo.test'
const token = `aqo_${'0'.repeat(40)}`
/**
 * With no translations given, `formatMessage` falls back to each `defaultMessage`, which the
 * expected texts quote.
 */
const intl = createIntl({ locale: 'en' })

/** Connects to a server that replies with `answer`. A string makes each call fail with it. */
async function connect(answer: RawAnswer | string, isByToken: boolean) {
  const ask = async () => {
    if (typeof answer === 'string') throw new Error(answer)
    return answer
  }
  // Both bridge calls get the same fake, so `isByToken` changes only the access that is passed in.
  vi.stubGlobal('hostBridge', { aqoSessionApiCall: ask, aqoApiCall: ask })
  // Kept outside the promise so that the last report is still there after the connection has
  // failed.
  let progress: MarketProgress | undefined
  const access = isByToken ? { serverUrl, token } : { serverUrl }
  const { signal } = new AbortController()
  const connection = await connectMarket(access, intl, signal, (now) => {
    progress = now
  }).catch(() => undefined)
  return { connection, progress }
}

/**
 * With a token the reason `revoked` is appended to the advice; with the signed-in session it is
 * dropped.
 */
const refused = { status: 401, body: '{"ok":false,"error":"revoked"}' }

test.each<[string, RawAnswer | string, boolean, string]>([
  ['an expired session', refused, false, 'open Account in the sidebar to log in again'],
  ['a refused token', refused, true, 'Generate a new one. (revoked)'],
  ['a refusal without words', { status: 401, body: '<html>' }, true, 'HTTP 401'],
  ['a server that is down', 'network::TypeError: fetch failed', false, 'Check the URL'],
  ['a server that is down', 'AQO request failed: connect ECONNREFUSED', true, 'Check the URL'],
  ['a proxy before such a server', { status: 502, body: '<html>' }, false, 'Check the URL'],
  ['a server that does not answer', 'AQO request failed: AQO_TIMEOUT', true, 'timed out (10s)'],
])('%s leads to advice for the user: %j, by token %s', async (_name, answer, isByToken, told) => {
  const { connection, progress } = await connect(answer, isByToken)
  expect(connection).toBeUndefined()
  // `list` is still pending because the failed `whoami` ends the connection before the second
  // call.
  expect(progress).toMatchObject({ whoami: { status: 'failed' }, list: { status: 'pending' } })
  expect(progress?.whoami.note).toContain(told)
})

test.each([
  [{ name: 'Mei', role_label: 'Partner' }],
  [{ user: { name: 'Mei', role_label: 'Partner' } }],
])('the user in %o is shown with name and role', async (data) => {
  // One body answers both calls, so it holds the user for `whoami` and the skills for
  // `skill_list`.
  const body = JSON.stringify({ ok: true, data: { ...data, skills: [{ name: 'a' }] } })
  const { connection, progress } = await connect({ status: 200, body }, true)
  expect(progress?.whoami.note).toBe('Mei · Partner')
  expect(progress?.list.note).toBe('1 skills')
  expect(connection?.catalog).toMatchObject({ serverUrl, skills: [{ name: 'a' }] })
})

/*
 * Connects to a server with two calls in a row, `whoami` and then `skill_list`, and reports each
 * change of state. `run` wraps either call: it marks the row as running, takes the time and stores
 * a description of the result or the error text. A failure is reported and rethrown, so the second
 * call is made only after the first has succeeded.
 */
import type { IntlShape } from 'react-intl'
import { z } from 'zod'
import { type AqoMarketCatalog, toAqoMarketCatalog } from '../../core/aqo/marketCatalog'
import { aqoMarketErrorText } from '../../core/aqo/marketErrorText'
import { askMarket, type MarketAccess } from './askMarket'
import { aqoMarketMessages as messages } from './messages'

export interface ProgressRow {
  status: 'pending' | 'running' | 'done' | 'failed'
  /** Duration of the call in milliseconds. */
  ms?: number
  /**
   * Describes the result or, after a failure, holds the error text.
   */
  note?: string
}

export interface MarketProgress {
  serverUrl: string
  whoami: ProgressRow
  list: ProgressRow
}

/**
 * A field of the wrong type becomes `undefined` instead of failing the parse: `{ name: 'Mei',
 * role: 5 }` keeps the name and loses only the role.
 */
const text = z.string().optional().catch(undefined)
const token = z.object({ scope: text }).optional().catch(undefined)
/**
 * With all its fields optional, this also accepts an object that merely wraps `user`. The union
 * below therefore has to try the nested shape first, or the name would be lost.
 */
const person = z.object({ name: text, role: text, role_label: text, token })

/** Some servers return the user's fields directly, others in `user`. */
const whoamiResult = z
  .union([
    z.object({ user: person, token }).transform(({ user, token }) => ({ token, ...user })),
    person,
  ])
  .catch({})

export type MarketIdentity = z.output<typeof person>

export interface MarketConnection {
  access: MarketAccess
  identity: MarketIdentity
  catalog: AqoMarketCatalog
}

/**
 * Asks who the user is and which skills they may run, and reports each step. Throws once aborted.
 */
export async function connectMarket(
  access: MarketAccess,
  intl: IntlShape,
  signal: AbortSignal,
  onProgress: (progress: MarketProgress) => void,
): Promise<MarketConnection> {
  let progress: MarketProgress = {
    serverUrl: access.serverUrl,
    whoami: { status: 'running' },
    list: { status: 'pending' },
  }
  function reportRow(row: 'whoami' | 'list', state: ProgressRow) {
    // The signal is not passed to `askMarket`, so a call under way runs on after an abort. Its
    // outcome is dropped here, before `onProgress` is reached.
    signal.throwIfAborted()
    // A new object for each report, so that a React state setter given as `onProgress` sees a
    // change.
    progress = { ...progress, [row]: state }
    onProgress(progress)
  }

  async function run<Result>(
    row: 'whoami' | 'list',
    ask: () => Promise<Result>,
    describe: (result: Result) => string,
  ): Promise<Result> {
    reportRow(row, { status: 'running' })
    const start = performance.now()
    const state = (status: ProgressRow['status'], note: string) =>
      reportRow(row, { status, ms: Math.round(performance.now() - start), note })
    try {
      const result = await ask()
      state('done', describe(result))
      return result
    } catch (error) {
      // After an abort this line throws as well, so the abort reason leaves `run` and no row turns
      // to `failed`.
      state('failed', aqoMarketErrorText(error, intl))
      throw error
    }
  }

  const identity = await run(
    'whoami',
    async () => whoamiResult.parse(await askMarket(access, 'whoami', intl)),
    ({ name = '', role_label }) => (role_label ? `${name} · ${role_label}` : name),
  )
  const catalog = await run(
    'list',
    async () => toAqoMarketCatalog(access.serverUrl, await askMarket(access, 'skill_list', intl)),
    ({ skills }) => intl.formatMessage(messages.skillsFound, { count: skills.length }),
  )
  return { access, identity, catalog }
}

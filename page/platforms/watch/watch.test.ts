/*
 * Runs the watch against a test backend and a stubbed bridge, both of which answer from the
 * variables below. A test changes these variables, calls `promptNext` or `findNext`, and then
 * looks at the prompts, the sessions or the requests that the backend has received. `beforeEach`
 * resets the variables and the local storage, but the backend is shared, so a test that counts
 * requests empties `backend.received` first, and one that replaces an answer puts the old one
 * back.
 */
import { RequestError } from '@agentclientprotocol/sdk/unstable'
import { afterAll, beforeEach, expect, test, vi } from 'vitest'
import type { WatchProfile } from '../../../bridge/records/aqo'
import { toWireExtensionConfig } from '../../core/extensions/extensionConfig'
import type { SessionListItem } from '../../core/session/sessionList'
import { createTestBackend, stubBridge } from '../../core/testBackend'
import { installed } from '../adapters/testConfig'
import { createErrands } from './chooseErrand'
import { createWatch } from './sendErrand'
import { ensureWatchRecipe } from './watchRecipe'

const backend = createTestBackend()
// Vitest moves this call above the imports, when `backend` isn't set yet. The inner function reads
// it later, once a stream is opened.
vi.mock('../../core/acp/socketStream', () => ({ openSocketStream: () => backend.stream }))

const tools = toWireExtensionConfig(installed('aqo-mcp', '0.3.0'))
const shell = { type: 'builtin', name: 'developer', description: '' }

interface Session {
  id: string
  title: string
  messageCount: number
  extensions: object[]
}
let sessions: Session[]
/** Ids of the saved recipes. */
let library: string[]
/**
 * The title is one by which `ensureWatchRecipe` recognizes a recipe of the watch, even if the
 * profile isn't bound to it.
 */
const recipe = { title: 'QEM-VORRA · 01-01 10:00', description: '' }
let configured: object[]
let questions: object[]
let profile: WatchProfile
/** First line of each prompt that the watch's agent has received. */
let told: string[]
let isBusy: boolean

/**
 * The watch takes its folder from a recent session, so without `cwd` it would create none.
 */
const toInfo = ({ id, title, messageCount }: Session) => {
  return { sessionId: id, cwd: '/work', title, _meta: { messageCount } }
}
/**
 * This error means that the session no longer exists, upon which the watch may look for another
 * one. After a different error it would give up the round.
 */
const find = (id: unknown) => {
  const session = sessions.find((session) => session.id === id)
  if (!session) throw new RequestError(-32002, 'Gone', 'SESSION_GONE')
  return session
}
const wire = (path: string) => `_qem/unstable/${path}`

// The answers read the variables at the time of the request, so a test may assign new arrays at
// any point.
Object.assign(backend.answers, {
  'session/list': () => ({ sessions: sessions.map(toInfo) }),
  'session/new': ({ _meta }: { _meta: { enabledExtensions: object[] } }) => {
    const id = crypto.randomUUID()
    const title = 'QEM-VORRA · 01-01 10:00'
    // Keeps the extensions that were asked for, so that a test can see which tools a new session
    // has got.
    sessions.push({ id, title, messageCount: 0, extensions: _meta.enabledExtensions })
    return { sessionId: id }
  },
  'session/load': ({ sessionId }: { sessionId: string }) => find(sessionId) && {},
  [wire('session/info')]: ({ sessionId }: { sessionId: string }) => ({
    session: toInfo(find(sessionId)),
  }),
  [wire('session/extensions/list')]: ({ sessionId }: { sessionId: string }) => ({
    extensions: find(sessionId).extensions.map((extension, index) => {
      // The key is the position in the list, by which a test can tell which extensions were
      // removed.
      return { extension, extensionKey: `${index}` }
    }),
  }),
  [wire('config/extensions/list')]: () => ({
    extensions: configured.map((extension, index) => {
      return { extension, enabled: true, configKey: `${index}` }
    }),
    warnings: [],
  }),
  [wire('recipes/list')]: () => ({
    recipes: library.map((id) => ({ id, recipe, file_path: id, last_modified: '' })),
  }),
  [wire('recipes/save')]: ({ id = 'new.yaml' }: { id?: string }) => {
    // An update of a recipe that isn't in the library fails, as the caller may only pass ids that
    // it has found there.
    if (id !== 'new.yaml' && !library.includes(id)) throw new Error(`There is no recipe ${id}`)
    return { id, file_name: id, file_path: id }
  },
  [wire('defaults/read')]: () => ({ providerId: 'ollama', modelId: 'qwen' }),
})

beforeEach(() => {
  localStorage.clear()
  // This ordinary chat lends its folder to the watch's session. It counts in the totals below, so
  // two sessions mean one for the watch.
  sessions = [{ id: 'chat', title: 'A chat', messageCount: 2, extensions: [] }]
  configured = [shell, tools]
  library = []
  questions = []
  told = []
  isBusy = false
  profile = {
    userId: 'mei',
    stage: 'C1',
    objective: 'Deals',
    facts: { unread: 0 },
    since: '',
    updatedAt: '',
    history: [],
    openLoops: [],
  }
  vi.stubGlobal('hostBridge', {
    ...stubBridge(),
    getAqoWatchProfile: async () => profile,
    // Writes the binding into the profile, through which the next round finds the same session
    // again.
    setAqoWatchSession: async (binding: object) => Object.assign(profile, binding),
    aqoSessionApiCall: async () => {
      // Claiming takes the question off the list, so an empty list shows that all have been
      // fetched.
      const asks = questions.splice(0, 1)
      return { status: 200, body: JSON.stringify({ ok: true, data: { asks } }) }
    },
  })
})
afterAll(() => vi.unstubAllGlobals())

/**
 * Stands in for the chat: a busy one refuses the prompt and records nothing. The first line is
 * enough to tell the kinds of prompts apart.
 */
const tell = (_id: string, text: string) => {
  if (!isBusy) told.push(text.split('\n', 1)[0] ?? '')
  return !isBusy
}
const greeting = '（QEM 值守已开始）'
const reminder = '（值守提醒 · 渠道·保护期）'

test("a single session is created once the platform's tools are installed, with only these", async () => {
  const watch = createWatch()
  // Without the platform's tools `ensureWatchSession` returns before it creates anything, so just
  // the chat remains.
  configured = [shell]
  await watch.promptNext('mei', tell)
  expect(sessions).toHaveLength(1)

  configured = [shell, tools]
  await watch.promptNext('mei', tell)
  await watch.promptNext('mei', tell)
  expect(sessions).toMatchObject([{}, { extensions: [tools] }])
  expect(told).toEqual([greeting])

  // Once the session has messages, even a newly created watch must neither greet again nor create
  // another session.
  Object.assign(sessions[1] ?? {}, { messageCount: 2 })
  await createWatch().promptNext('mei', tell)
  expect(sessions).toHaveLength(2)
  expect(told).toEqual([greeting])
})

test('the next user gets a session of their own', async () => {
  await createWatch().promptNext('mei', tell)
  const { sessionId } = profile
  // Mei's session is still listed under a name that the watch recognizes. Only the owner noted in
  // local storage keeps Ada's watch from taking it over.
  Object.assign(profile, { userId: 'ada', sessionId: undefined, recipeId: undefined })
  await createWatch().promptNext('ada', tell)
  expect(sessions).toHaveLength(3)
  expect(profile.sessionId).not.toBe(sessionId)
})

test('an older session loses the tools with which strangers could do harm', async () => {
  // With this extension the agent could get the shell back.
  const manager = { type: 'platform', name: 'extensionmanager', description: '' }
  const extensions = [shell, toWireExtensionConfig(installed('aqo-mcp', '0.1.0')), manager]
  sessions.push({ id: 'old', title: 'QEM 值守 1', messageCount: 2, extensions })
  // The old kind of recipe id makes the watch ignore the bound session and search by name, which
  // leads to "old". That one has no noted owner, so Mei may have it.
  Object.assign(profile, { sessionId: 'older', recipeId: 'aqo-watch-l2' })
  backend.received.length = 0
  const watch = createWatch()
  // The tools are exchanged when a session is opened for an errand, so without this notice nothing
  // would be removed.
  watch.addNotices([{ id: 'n1', title: 'Returned', scene: 'lead_review' }])
  await watch.promptNext('mei', tell)
  expect(profile).toMatchObject({ sessionId: 'old', recipeId: 'new.yaml' })
  // The platform's own extension goes too, as its version differs from the installed one, which is
  // then added.
  expect(backend.paramsOf(wire('session/extensions/remove'))).toMatchObject([
    { extensionKey: '0' },
    { extensionKey: '1' },
    { extensionKey: '2' },
  ])
  expect(backend.paramsOf(wire('session/extensions/add'))).toMatchObject([{ extension: tools }])
  expect(told).toEqual([reminder])
})

test('news waits while the session is busy or fails to load, and is sent once', async () => {
  sessions.push({ id: 'w1', title: 'QEM-VORRA', messageCount: 2, extensions: [tools] })
  Object.assign(profile, { sessionId: 'w1', recipeId: 'r' })
  const loop = { id: 'l', text: 'Send the offer', createdAt: '' }
  // The second loop isn't due for centuries.
  profile.openLoops = [loop, { ...loop, dueAt: '2999-01-01' }]
  const news = [
    { id: 'n2', title: 'Returned', scene: 'lead_review' },
    { id: 'n3', title: 'Handbook', scene: 'announce' },
  ]
  const windows = [createWatch(), createWatch()] as const
  // Both windows know the same news, as every window collects notifications.
  for (const watch of windows) watch.addNotices(news)

  const load = backend.answers['session/load']
  // Silences the one error message that the failed loading is expected to cause.
  vi.spyOn(console, 'error').mockReturnValueOnce()
  backend.answers['session/load'] = () => Promise.reject(new Error('Not now'))
  await windows[0].promptNext('mei', tell)
  // The backend outlives this test, so the later ones need the working answer back.
  Object.assign(backend.answers, { 'session/load': load })
  isBusy = true
  await windows[0].promptNext('mei', tell)
  expect(told).toEqual([])

  isBusy = false
  // Four calls give two prompts, one for the news and one for the loops: what one window has
  // reported is noted in local storage, where the other finds it.
  for (const watch of [...windows, ...windows]) await watch.promptNext('mei', tell)
  expect(told).toEqual([reminder, `${reminder}这些事还没有关闭：`])
  // The profile is still Mei's, so a call for Ada has to end before anything is sent.
  await windows[0].promptNext('ada', tell)
  expect(told).toHaveLength(2)
})

test('only the newest of many waiting notifications are sent', async () => {
  const { findNext, addNotices } = createErrands()
  const session = { id: 'w4', messageCount: 2 } as SessionListItem
  for (let day = 1; day <= 40; day++)
    addNotices([{ id: `d${day}`, title: `Day ${day}`, scene: 'lead_review' }])
  const texts: string[] = []
  // More rounds than there is news for, so that the count below shows where it ends. An errand
  // that isn't marked would come up again in the next round.
  for (let round = 1; round <= 10; round++) {
    const errand = await findNext(profile, session)
    errand?.markReported()
    if (errand) texts.push(errand.text)
  }
  expect(texts).toHaveLength(5)
  expect(texts[0]).toContain('Day 36')
})

test('open items are asked about for a week, and the newest first when there are many', async () => {
  // A negative number gives a time in the future.
  const hoursAgo = (hours: number) => new Date(Date.now() - hours * 3_600_000).toISOString()
  const item = (text: string, created: number, more: object = {}) => {
    return { id: text, text, createdAt: hoursAgo(created), ...more }
  }
  // A week has 168 hours, so "old" is just past it. "just due" was created long before, but its
  // week counts from the due date.
  profile.openLoops = [
    item('old', 170),
    item('just due', 900, { dueAt: hoursAgo(1) }),
    item('not due', 900, { dueAt: hoursAgo(-1) }),
    item('closed', 5, { closedAt: hoursAgo(1) }),
    ...[5, 4, 3, 2, 1].map((hours) => item(`${hours} h`, hours)),
  ]
  const session = { id: 'w5', messageCount: 2 } as SessionListItem
  // The header contains "· " too, so its remainder is the first match. Nothing is marked as
  // reported here, which is why the same day allows a second call.
  const ask = async () =>
    (await createErrands().findNext(profile, session))?.text.match(/(?<=· ).+(?=\n)/g)
  expect(await ask()).toEqual([
    '渠道·保护期）这些事还没有关闭：',
    '5 h',
    '4 h',
    '3 h',
    '2 h',
    '1 h',
  ])
  // Without the five newer items, which filled the prompt, there is room for "just due".
  profile.openLoops = profile.openLoops.slice(0, 4)
  expect(await ask()).toEqual(['渠道·保护期）这些事还没有关闭：', 'just due'])
})

test("a group's question waits for a busy session, and is sent at most twice", async () => {
  sessions.push({ id: 'w2', title: 'QEM-VORRA', messageCount: 2, extensions: [tools] })
  Object.assign(profile, { sessionId: 'w2', recipeId: 'r' })
  const texts: string[] = []
  // Records refused prompts as well, whereas `told` has just the accepted ones.
  const listen = (id: string, text: string) => {
    texts.push(text)
    return tell(id, text)
  }
  const question = { id: 'ask-7', conv_id: 'g', ask_seq: '4', ask_body: '记住 the milk?' }
  // The first entry lacks `conv_id` and is skipped. The same question then comes three times, as
  // if its answer had never been posted.
  questions = [{ id: 'ask-6' }, question, question, question]
  const watch = createWatch()
  isBusy = true
  for (let round = 1; round <= 3; round++) await watch.promptNext('mei', listen)
  expect(told).toEqual([])
  isBusy = false
  for (let round = 1; round <= 5; round++) await watch.promptNext('mei', listen)
  // The third copy is claimed but no longer sent, and refusals by the busy session don't count as
  // attempts.
  expect(told).toHaveLength(2)
  expect(texts.at(-2)).toContain('提问（seq 4）：记住 the milk?')
  expect(texts.at(-1)).toContain('【补发】')
  expect(questions).toEqual([])
})

// The first row has no recipe to update, so a new one is saved. In the second the bound id wins
// over an earlier entry with the same title. In the third the bound id is of the old kind, so the
// title decides.
test.each([
  { saved: [], bound: 'gone.yaml', id: 'new.yaml' },
  { saved: ['other.yaml', 'own.yaml'], bound: 'own.yaml', id: 'own.yaml' },
  { saved: ['aqo-watch-l1', 'left.yaml'], bound: 'aqo-watch-l1', id: 'left.yaml' },
])('with the recipes $saved the watch bound to $bound uses $id', async ({ saved, bound, id }) => {
  backend.received.length = 0
  library = saved
  expect(await ensureWatchRecipe(bound)).toBe(id)
  // A second request would mean that the update had failed and a copy was saved.
  expect(backend.paramsOf(wire('recipes/save'))).toHaveLength(1)
})

test("a question that arrives after a sign-out isn't sent to the next user's agent", async () => {
  // Holds back the answer to each claim until the test gives it, so that the sign-out can fall in
  // between.
  const claims: ((asks: object[]) => void)[] = []
  Object.assign(hostBridge, {
    async aqoSessionApiCall() {
      const asks = await new Promise((resolve) => claims.push(resolve))
      return { status: 200, body: JSON.stringify({ ok: true, data: { asks } }) }
    },
  })
  const answer = async (claim: number, asks: object[]) => {
    // `findNext` may take a few steps before it claims, so the answer has to wait for the request.
    await vi.waitFor(() => expect(claims.length).toBeGreaterThan(claim))
    claims[claim]?.(asks)
  }
  const { findNext, forgetUser } = createErrands()
  const session = { id: 'w3', messageCount: 2 } as SessionListItem
  const first = findNext(profile, session)
  forgetUser()
  await answer(0, [{ id: 'ask-8', conv_id: 'g', ask_body: 'For Mei' }])
  await first
  const second = findNext({ ...profile, userId: 'ada' }, session)
  // Ada's own claim brings nothing, so any errand found now would be left over from Mei.
  await answer(1, [])
  expect(await second).toBeUndefined()
})

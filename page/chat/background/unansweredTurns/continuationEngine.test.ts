import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { endTurn, pass, prompts, setReconnecting } from '../testConnection'
import { agent, call, plan, user } from '../testConversation'
import { openWindow, startAfresh } from '../testWindow'

vi.mock('../../../core/acp/connection', () => import('../testConnection'))

type Page = Awaited<ReturnType<typeof openWindow>>
const pages: Page[] = []
async function open() {
  const page = await openWindow()
  pages.push(page)
  return page
}

let page: Page
beforeEach(async () => {
  startAfresh()
  page = await open()
})
afterEach(() => {
  for (const opened of pages.splice(0)) opened.close()
  document.body.replaceChildren()
})

const minutes = 60_000
const stored = () => JSON.parse(localStorage.getItem('qem.pendingContinuation.v1') ?? '{}')
const openWork = () => [user('Release'), agent(plan('[>] test', '[ ] publish')), agent('So far.')]
const firstPrompt = expect.stringMatching(
  /^（自动续跑 1\/6）上一轮停在这里已过 2 分钟.*：test\n\n/s,
)

function listen() {
  const onAbandoned = vi.fn()
  page.continuationEngine.onContinuationAbandoned(onAbandoned)
  return onAbandoned
}

test('unfinished work is continued if the user writes nothing, until there is no progress', async () => {
  const onAbandoned = listen()
  await page.load(...openWork())
  await pass(2 * minutes - 1)
  expect(prompts()).toEqual([])
  await pass(1)
  expect(prompts()).toEqual([firstPrompt])
  expect(stored()).toEqual({})
  page.add(agent('I can not.'))
  await endTurn()
  expect(onAbandoned.mock.calls).toEqual([['s', 'no-progress']])
  await page.load(...page.getMessages())
  await pass(60 * minutes)
  expect(prompts()).toHaveLength(1)
})

test('at most six continuations are sent in a row', async () => {
  const onAbandoned = listen()
  await page.load(...openWork())
  for (let open = 9; open > 2; open -= 1) {
    await pass(2 * minutes)
    page.add(agent(plan(...Array.from({ length: open }, (_, step) => `[ ] ${step}`))), agent('Ok'))
    await endTurn()
  }
  expect(prompts()).toHaveLength(6)
  expect(onAbandoned.mock.calls).toEqual([['s', 'budget-spent']])
})

test('a message from the user cancels the scheduled continuation', async () => {
  await page.load(...openWork())
  expect(stored()).toHaveProperty('s')
  await page.write('I do it myself')
  expect(stored()).toEqual({})
  page.add(agent('Good'))
  await endTurn()
  await pass(60 * minutes)
  expect(prompts()).toEqual(['I do it myself'])
})

test('a continuation is deferred while the connection is down', async () => {
  await page.load(...openWork())
  await setReconnecting(true)
  await pass(5 * minutes)
  expect(prompts()).toEqual([])
  await setReconnecting(false)
  await pass(minutes)
  expect(prompts()).toEqual([firstPrompt])
})

test('only one of two windows continues a session, and none after the user has written', async () => {
  await page.load(...openWork())
  await pass(500)
  const other = await open()
  await other.load(...openWork())
  await pass(10 * minutes)
  expect(prompts()).toEqual([firstPrompt])

  page.add(agent(call('look'), 'Better.'))
  await endTurn()
  // The other window schedules a continuation of its own, half a second later.
  await pass(500)
  await other.load(...openWork())
  await page.write('Enough')
  page.add(agent('Good'))
  await endTurn()
  await pass(60 * minutes)
  expect(prompts()).toEqual([firstPrompt, 'Enough'])
})

const openEditor = document.createElement('div')
openEditor.dataset.editedSession = 's'

test.each([
  ['while the user writes an objection', () => page.setDraft('s', "Don't publish it yet, because")],
  ['while the user corrects a message', () => document.body.append(openEditor)],
  ['during a voice conversation', () => page.spokenSession.set({ sessionId: 's' })],
])('no plan is continued %s', async (_when, begin) => {
  await page.load(...openWork())
  begin()
  await pass(5 * minutes)
  expect(prompts()).toEqual([])
})

test('the plan of an old chat is not continued', async () => {
  const twoDaysAgo = Date.now() / 1000 - 2 * 24 * 60 * 60
  await page.load(...openWork().map((message) => ({ ...message, created: twoDaysAgo })))
  await pass(60 * minutes)
  expect(prompts()).toEqual([])
})

test('a scheduled continuation survives a reload', async () => {
  await page.load(...openWork())
  await pass(minutes)
  page.close()
  page = await open()
  const onAbandoned = listen()
  await pass(minutes)
  expect(stored().s.dueAtEpochMs).toBe(Date.now() + minutes)
  await pass(10 * minutes)
  expect(onAbandoned.mock.calls).toEqual([['s', 'still-streaming']])
  expect([stored(), prompts()]).toEqual([{}, []])
})

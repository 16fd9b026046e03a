/*
 * Drives a chat window over a stubbed connection and checks which prompts go out, which phase
 * shows and which turn ends are reported. A typical test writes a prompt, adds part of a reply,
 * drops the connection, reloads the chat as the backend kept it and lets the pause before the next
 * try go by. The reload follows the reconnect, because only the loaded messages show whether the
 * turn was cut off.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { type ChatMessage, getPlainText } from '../../../core/chat/chatMessage'
import { endTurn, pass, prompts, setReconnecting } from '../testConnection'
import { agent, call, image, user } from '../testConversation'
import { openWindow, startAfresh } from '../testWindow'

// Vitest hoists this above the imports, so the page uses the stub that the tests steer.
vi.mock('../../../core/acp/connection', () => import('../testConnection'))

let page: Awaited<ReturnType<typeof openWindow>>
beforeEach(async () => {
  startAfresh()
  page = await openWindow()
  await page.load(user('Hello'), agent('Hi'))
})
afterEach(() => page.close())

const minutes = 60_000
const phase = () => page.autoResume.getState('s').phase
/**
 * The shell call makes the turn count as begun and as having side effects.
 */
const work = () => agent('I start.', call('developer__shell'))
const resumed = expect.stringMatching(/^（自动续跑）/)

/** Reconnects during a turn. Afterwards the backend has only the given messages. */
async function breakConnection(...kept: ChatMessage[]) {
  await setReconnecting(true)
  await pass(3000)
  await setReconnecting(false)
  await page.load(...kept)
}

test('a turn cut off by a lost connection is resumed after the reconnect, with a single prompt', async () => {
  await page.write('Build it')
  page.add(work())
  await setReconnecting(true)
  expect(page.autoResume.getState('s')).toMatchObject({ phase: 'waiting', hadSideEffects: true })
  await pass(2 * minutes)
  expect(prompts()).toEqual(['Build it'])

  await setReconnecting(false)
  await page.load(user('Build it'), work())
  expect(page.autoResume.getState('s')).toMatchObject({
    phase: 'resuming',
    retryAt: Date.now() + 2500,
  })
  await pass(2500)
  expect(prompts()).toEqual(['Build it', resumed])
  // Once the resumed turn runs, no try is pending, so the phase is idle again.
  expect(phase()).toBe('idle')
  page.add(agent('Built.'))
  await endTurn()
  await pass(20 * minutes)
  expect(prompts()).toHaveLength(2)
})

test('a turn is resumed even if the connection breaks again while its chat is being loaded', async () => {
  await page.write('Build it')
  page.add(work())
  await setReconnecting(true)
  await setReconnecting(false)
  // The load is still open when the connection drops again, so the pending resume has to survive
  // both.
  page.beginLoad()
  await breakConnection(user('Build it'), work())
  await pass(2500)
  expect(prompts()).toEqual(['Build it', resumed])
})

test.each([
  ['in mid-sentence is resumed', 'First, back up the da', 2],
  ['only in this window is not', 'First, back up the data. Done.', 1],
])('a reply that a lost connection cuts off %s', async (_when, kept, count) => {
  await page.write('How?')
  await pass(1000)
  page.add(agent('First, back up the da'))
  // The reply had 21 characters when the connection broke. Coming back with 21, it counts as cut
  // off; with 30 it has grown, so the agent went on to finish it.
  await breakConnection(user('How?'), agent(kept))
  await pass(minutes)
  expect(prompts()).toHaveLength(count)
})

test('a message that the agent never got leaves no turn to resume', async () => {
  await page.write('How?')
  // The last prompt is now Hello instead of How?, so the chat no longer holds the turn to resume.
  await breakConnection(user('Hello'), agent('Hi'))
  await pass(minutes)
  expect([phase(), prompts()]).toEqual(['idle', ['How?']])
})

test.each([undefined, '401 Unauthorized'])(
  'the end of a resumed turn is reported like that of any other, with its error: %s',
  async (error) => {
    await page.write('Build it')
    page.add(work())
    await breakConnection(user('Build it'), work())
    await pass(2500)
    const ends = page.followTurnEnds()
    page.add(agent('Built.'))
    await endTurn(error)
    expect(ends).toMatchObject([{ sessionId: 's', error }])
  },
)

test('a prompt that was stopped in another window is not resumed by one that wrote meanwhile', async () => {
  // The stubbed connection can't load the session again after the other window's turn.
  vi.spyOn(console, 'error').mockReturnValue()
  let endOtherTurn = () => {}
  const otherTurn = new Promise<void>((resolve) => {
    endOtherTurn = resolve
  })
  // Holding the session's lock stands in for another window's running turn, until endOtherTurn
  // resolves the promise.
  void navigator.locks.request('qem.turn.s', () => otherTurn)
  await page.write('Me too')
  expect(page.getSnapshot()?.isBusyElsewhere).toBe(true)
  endOtherTurn()
  await page.load(user('Hello'), agent('Hi'), user('Stopped'))
  await pass(minutes)
  expect([phase(), prompts()]).toEqual(['idle', []])
})

test('a turn that outlives its connection is not resumed', async () => {
  await page.write('Build it')
  page.add(work())
  await setReconnecting(true)
  await setReconnecting(false)
  await page.run('r1')
  await page.load(user('Build it'), work())
  await pass(minutes)
  // An outlived turn shows as idle too, so the check after its end is what rules out a late
  // resume.
  expect([phase(), prompts()]).toEqual(['idle', ['Build it']])
  page.add(agent('Built.'))
  await page.run(null)
  await pass(20 * minutes)
  expect([phase(), prompts()]).toEqual(['idle', ['Build it']])
})

test.each([
  ['is sent again in its place, with its images', 1, 'Look [image]'],
  ['is continued if replacing it would delete earlier messages', 0, resumed],
])('an unanswered message %s', async (_what, secondsLater, prompt) => {
  await page.write('Look')
  const before = user('Hello')
  // Cutting works in whole seconds: one second after Hello the prompt can be replaced, but within
  // the same second the cut would take Hello along.
  const created = before.created + secondsLater
  await breakConnection(before, { ...user('Look', image), created })
  await pass(2500)
  expect(prompts()).toEqual(['Look', prompt])
  expect(page.getMessages()?.filter((message) => getPlainText(message) === 'Look')).toHaveLength(1)
})

/** Starts a turn that is cut off in mid-sentence and resumed three times. */
async function useUpResumes() {
  await page.write('Build it')
  // Prompts sent by the start of each round: the original, then one more per resume, which makes
  // four after the loop.
  for (const count of [1, 2, 3]) {
    expect(prompts()).toHaveLength(count)
    page.add(agent('First, back up the da'))
    // Reloading the same messages leaves the reply no longer than before, so it still counts as
    // cut off.
    await breakConnection(...page.getMessages())
    await pass(2500)
  }
}

test('the last resumed turn may outlive its connection', async () => {
  const ends = page.followTurnEnds()
  await useUpResumes()
  await setReconnecting(true)
  await setReconnecting(false)
  await page.run('r1')
  await page.load(...page.getMessages())
  // The three tries are used up, yet the turn still runs, so neither exhaustion nor an end may be
  // reported.
  expect([phase(), ends]).toEqual(['idle', []])
  page.add(agent('Built.'))
  await page.run(null)
  expect(ends).toMatchObject([{ error: undefined }])
})

test('after three resumed turns that were cut off again, only the user can resume', async () => {
  const ends = page.followTurnEnds()
  await useUpResumes()
  page.add(agent('First, back up the da'))
  await breakConnection(...page.getMessages())
  expect(phase()).toBe('exhausted')
  expect(ends).toMatchObject([{ error: 'Connection lost' }])
  await pass(20 * minutes)
  expect(prompts()).toHaveLength(4)
  page.autoResume.retryNow('s')
  // A retry by the user counts anew: the next attempt is 1, where the used-up series would show 3.
  expect(page.autoResume.getState('s')).toMatchObject({ phase: 'resuming', nextAttempt: 1 })
  await pass(2500)
  expect(prompts()).toHaveLength(5)
})

test.each([
  ['the user stops the turn', () => page.stop()],
  ['other code cancels the turn', () => page.cancelTurn()],
  ['the agent ends the turn without a reply', () => endTurn()],
  ['the turn fails with a fatal error', () => endTurn('insufficient quota')],
  [
    'the user cancels the resume',
    async () => {
      await endTurn('connection reset')
      // Makes sure that a resume is pending, as cancelling would otherwise prove nothing.
      expect(phase()).toBe('resuming')
      page.autoResume.cancel('s')
    },
  ],
  [
    'the user writes something else',
    async () => {
      await endTurn('connection reset')
      await page.write('Never mind')
      page.add(agent('Fine'))
      await endTurn()
    },
  ],
])('nothing is resumed when %s', async (_when, end) => {
  await page.write('Build it')
  page.add(work())
  await end()
  // Taken after the ending, because one of the endings sends a prompt of its own.
  const before = prompts()
  await endTurn()
  await pass(20 * minutes)
  expect([phase(), prompts()]).toEqual(['idle', before])
})

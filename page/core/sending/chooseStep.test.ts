/*
 * Checks `chooseStep` as a table of origin, text and turn status, first with a reachable agent and
 * then without one. Each row starts with the expected step, and the test titles are built from the
 * same values.
 */
import { expect, test } from 'vitest'
import type { TurnStatus } from '../chat/turnStatus'
import { chooseStep } from './chooseStep'

type Case = [
  step: ReturnType<typeof chooseStep>,
  origin: 'typed' | 'given' | 'now',
  text: string,
  turn: TurnStatus,
]

// The same word leads to different steps: a typed "stop" interrupts a turn that is working, is
// sent as a message when the turn is idle, and is queued when the turn is already stopping. Given
// texts never interrupt, and a command or an empty text sent now can't steer, so it interrupts.
test.each<Case>([
  ['send', 'typed', 'Go on', 'idle'],
  ['send', 'typed', 'stop', 'idle'],
  ['queue', 'typed', 'Go on', 'working'],
  ['interrupt', 'typed', 'stop', 'working'],
  ['interrupt', 'typed', 'No, the other one', 'waiting'],
  ['interrupt', 'typed', 'stop', 'outlived'],
  ['queue', 'typed', 'Go on', 'outlived'],
  ['queue', 'typed', 'stop', 'stopping'],
  ['queue', 'typed', 'stop', 'elsewhere'],
  ['queue', 'typed', 'Go on', 'loading'],
  ['send', 'given', 'Greet me', 'idle'],
  ['queue', 'given', 'Stop the music', 'working'],
  ['send', 'now', 'Faster', 'idle'],
  ['steer', 'now', 'Faster', 'working'],
  ['steer', 'now', 'Faster', 'outlived'],
  ['interrupt', 'now', '/compact', 'working'],
  ['interrupt', 'now', '', 'working'],
  ['wait', 'now', 'Faster', 'stopping'],
  ['wait', 'now', 'Faster', 'loading'],
  ['wait', 'now', 'Faster', 'elsewhere'],
])('%s: %s "%s" while the turn is %s', (step, origin, text, turn) => {
  expect(chooseStep({ origin, text, turn, isReachable: true })).toBe(step)
})

test('nothing goes out, and no turn is stopped, while the agent can not be reached', () => {
  // This text would interrupt a working turn if the agent could be reached.
  const unreachable = { text: 'stop', isReachable: false } as const
  for (const turn of ['idle', 'working'] as const) {
    expect(chooseStep({ ...unreachable, origin: 'typed', turn })).toBe('queue')
    expect(chooseStep({ ...unreachable, origin: 'now', turn })).toBe('wait')
  }
})

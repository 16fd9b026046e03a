/*
 * Checks which status wins when fields of a snapshot are combined. `getTurnStatus` returns at the
 * first condition that holds, so several rows set two fields to pin down that order.
 */
import { expect, test } from 'vitest'
import { toSessionRecord } from '../session/sessionRecord'
import { ChatState } from './chatMessage'
import { emptySnapshot, type SessionSnapshot } from './snapshot'
import { getTurnStatus, type TurnStatus } from './turnStatus'

/**
 * Without a session, an otherwise idle snapshot would count as `loading`, and the `idle` and
 * `elsewhere` rows would fail.
 */
const session = toSessionRecord({ sessionId: 's', cwd: '/' }, {})
const { Idle, Streaming, WaitingForUserInput, LoadingConversation } = ChatState

// Each row holds the expected status, a description for the test name and the fields that differ
// from the empty snapshot. The last row shows that loading is checked before `activeRunId`, which
// alone would give `outlived`.
test.each<[TurnStatus, string, Partial<SessionSnapshot>]>([
  ['idle', 'nothing happens', { chatState: Idle }],
  ['working', 'its prompt was sent', { chatState: Idle, activePromptAttemptId: 'a' }],
  ['waiting', 'it has asked', { chatState: WaitingForUserInput, activePromptAttemptId: 'a' }],
  ['waiting', 'it asks again after a reconnect', { chatState: WaitingForUserInput }],
  ['stopping', 'its cancellation is not confirmed yet', { pendingCancelPromptAttemptId: 'a' }],
  ['outlived', 'only the run id is left', { chatState: Idle, activeRunId: 'run' }],
  ['outlived', 'text streams in without a prompt', { chatState: Streaming, activeRunId: 'run' }],
  ['elsewhere', 'another window has sent the prompt', { isBusyElsewhere: true }],
  ['loading', 'its session could not be loaded', { sessionLoadError: 'Gone' }],
  ['loading', 'the run id is old', { chatState: LoadingConversation, activeRunId: 'run' }],
])('a turn is %s when %s', (status, _when, snapshot) => {
  expect(getTurnStatus({ ...emptySnapshot, session, ...snapshot })).toBe(status)
})

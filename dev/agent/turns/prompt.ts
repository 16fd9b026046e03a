/*
 * Runs a prompt as a turn, from queueing it on the session to its stop reason. answerPrompt chains
 * turns through session.idle, and playTurn sets up the transcript, marks the session as running
 * and hands a Stage to answer, which chooses where the reply comes from. Whether the turn
 * succeeds, fails or is cancelled, playTurn then records usage, clears the runner and tells
 * viewers that no run is active.
 */
import { randomUUID } from 'node:crypto'
import type { ContentBlock, PromptResponse } from '@agentclientprotocol/sdk/unstable'
import { findCommand } from '../recipes/unattended'
import { type HistoryEvent, readHistory, textOf } from '../sessions/history'
import type { LiveSession } from '../sessions/live'
import { changeSession, summariseSession } from '../sessions/sessions'
import { setTitle } from '../sessions/title'
import { unixSeconds } from '../state/time'
import { askEndpoint } from './endpoint'
import { playSteps } from './play'
import { scenarioSteps } from './scenario'
import type { Stage } from './stage'
import { Transcript } from './transcript'
import { Turn } from './turn'
import { recordUsage } from './usage'
import { wordSteps } from './words'

/**
 * Answers a prompt. After a lost connection, a window may prompt again while the old turn still
 * runs. The new turn then waits for the old one's end.
 */
export function answerPrompt(
  session: LiveSession,
  prompt: ContentBlock[],
): Promise<PromptResponse> {
  const turn = new Turn()
  session.turns.add(turn)
  const answer = session.idle
    .then(() => playTurn(session, turn, prompt))
    .finally(() => session.turns.delete(turn))
  // The next prompt chains on idle, so idle must not reject, or one failed turn would make the
  // following ones fail before they start. The caller still gets the error through answer.
  session.idle = answer.catch(() => {})
  return answer
}

async function playTurn(
  session: LiveSession,
  turn: Turn,
  prompt: ContentBlock[],
): Promise<PromptResponse> {
  const started = Date.now()
  const history = readHistory(session.id)
  // Keeps timestamps from running backwards when the clock does: if the last event carries 1000
  // and the clock says 998, the turn starts at 1000.
  const since = Math.max(unixSeconds(), history.at(-1)?.created ?? 0)
  const transcript = new Transcript(session, since)
  const record = changeSession(session.id, (stored) => {
    stored.runner = process.pid
    // Counted now, because the process may exit before the turn ends.
    if (prompt.length > 0) stored.messageCount += 1
  })
  const sendActiveRun = (activeRunId: string | null) =>
    session.update({ sessionUpdate: 'session_info_update', _meta: { qem: { activeRunId } } })

  sendActiveRun(turn.id)
  try {
    if (prompt.length > 0) transcript.addPrompt(prompt, `msg_${randomUUID()}`)
    // An empty prompt requests another answer to the last prompt.
    const said = prompt.length > 0 ? plainText(prompt) : lastPrompt(history)
    // An empty first line gives an empty title, which the next line skips, as it does when the
    // session already has one.
    const title = said.split('\n')[0]?.slice(0, 60)
    if (title && !record.title) setTitle(session, title)
    const command = findCommand(said)
    if (command?.extensions) {
      const { extensions } = command
      changeSession(session.id, (stored) => {
        stored.extensions = extensions
      })
    }
    await answer({ session, record, turn, transcript, values: { prompt: command?.prompt ?? said } })
    return { stopReason: 'end_turn' }
  } catch (error) {
    // Open calls are closed in both cases. A cancelled turn then resolves with a stop reason,
    // while any other error goes on to the caller.
    transcript.failOpenCalls(turn.signal.aborted ? 'Cancelled.' : 'The turn failed.')
    if (turn.signal.aborted) return { stopReason: 'cancelled' }
    throw error
  } finally {
    recordUsage(session, transcript, { since, elapsedMs: Date.now() - started })
    changeSession(session.id, (stored) => {
      stored.runner = undefined
    })
    summariseSession(session.id)
    sendActiveRun(null)
  }
}

async function answer(stage: Stage): Promise<void> {
  // The endpoint takes precedence: when it is set, neither the scenario nor the word steps are
  // consulted.
  if (process.env.OPENAI_BASE_URL) return askEndpoint(process.env.OPENAI_BASE_URL, stage)
  const said = stage.values.prompt ?? ''
  const scenario = process.env.QEM_SCENARIO
  // Falls back to wordSteps when no scenario is set or none of its entries matches. A matching
  // entry with an empty list still counts, because an empty array is truthy.
  const steps = (scenario && scenarioSteps(scenario, said)) || wordSteps(said)
  await playSteps(steps, stage)
}

const plainText = (content: ContentBlock[]): string =>
  content
    .flatMap((block) => (block.type === 'text' ? block.text : []))
    .join('\n')
    .trim()

function lastPrompt(history: HistoryEvent[]): string {
  const last = history.findLast(
    (event) => 'update' in event && event.update.sessionUpdate === 'user_message_chunk',
  )
  return textOf(last) ?? ''
}

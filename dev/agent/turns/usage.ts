import type { QemSessionUpdate } from '../../../protocol/fromBackend'
import { findModel } from '../providers/models'
import { readHistory, textOf } from '../sessions/history'
import { type LiveSession, sendQemUpdate, type Viewer } from '../sessions/live'
import { changeSession, readSession, type SessionRecord } from '../sessions/sessions'
import type { Transcript } from './transcript'

/** Tokens that the system prompt and the tool descriptions add to every request. */
const baseTokens = 1500
const tokensOf = (text: string) => Math.ceil(text.length / 4)

/**
 * Estimates the tokens and cost of the turn that began at `since`, stores them and sends them to
 * viewers.
 */
export function recordUsage(
  session: LiveSession,
  transcript: Transcript,
  { since, elapsedMs }: { since: number; elapsedMs: number },
): void {
  let inputTokens = baseTokens
  let outputTokens = 0
  for (const event of readHistory(session.id)) {
    const tokens = tokensOf(textOf(event) ?? '')
    const isReply =
      event.created >= since && 'update' in event && event.update.sessionUpdate.startsWith('agent_')
    if (isReply) outputTokens += tokens
    else inputTokens += tokens
  }
  const { providerId, modelId } = readSession(session.id)
  const price = findModel(providerId, modelId)
  const cost =
    (inputTokens * (price?.inputCost ?? 0) + outputTokens * (price?.outputCost ?? 0)) / 1_000_000

  transcript.addUsage({
    inputTokens,
    outputTokens,
    totalTokens: inputTokens + outputTokens,
    cost,
    costSource: 'estimated',
    elapsedMs,
    isCompaction: false,
  })
  const record = changeSession(session.id, ({ usage }) => {
    usage.context = inputTokens + outputTokens
    usage.input += inputTokens
    usage.output += outputTokens
    usage.cost += cost
  })
  session.qemUpdate(usageUpdate(record))
}

export const sendUsage = (viewer: Viewer, record: SessionRecord): void =>
  sendQemUpdate(viewer, record.id, usageUpdate(record))

const usageUpdate = ({ usage, providerId, modelId }: SessionRecord): QemSessionUpdate => ({
  sessionUpdate: 'usage_update',
  used: usage.context,
  contextLimit: findModel(providerId, modelId)?.contextLimit ?? 128_000,
  accumulatedInputTokens: usage.input,
  accumulatedOutputTokens: usage.output,
  accumulatedCost: usage.cost,
})

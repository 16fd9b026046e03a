/*
 * Turns one backend update into edits of the transcript and a list of effects for the caller.
 * Token usage and progress texts leave the transcript alone and travel only as effects. Other
 * status messages and the usage of a single message are written into the transcript and answered
 * with `messagesChanged`.
 */
import type { QemSessionUpdate } from '../../../../protocol/fromBackend'
import { type ChatMessage, nowInSeconds, shortRandomId } from '../chatMessage'
import type { Transcript } from '../transcript'
import { messagesChanged, type SessionEffect } from './effects'

/**
 * Qem's extensions to the ACP session updates. The end of a live voice conversation is handled
 * elsewhere, since it doesn't change the messages.
 */
export interface ConversationNews {
  sessionId: string
  update: Exclude<QemSessionUpdate, { sessionUpdate: 'live_voice_interaction_ended' }>
}

/**
 * A message with nothing but questions or notices, such as those from `createNotice`, doesn't
 * count, so usage that names no known message isn't attached to one of them.
 */
const isReply = ({ role, content }: ChatMessage) =>
  role === 'assistant' &&
  content.some(({ type }) => type !== 'actionRequired' && type !== 'systemNotification')

const createNotice = (sessionId: string, msg: string): ChatMessage => ({
  id: `acp_status_${sessionId}_${Date.now()}_${shortRandomId()}`,
  role: 'assistant',
  created: nowInSeconds(),
  content: [{ type: 'systemNotification', notificationType: 'inlineMessage', msg }],
  metadata: { userVisible: true, agentVisible: false },
})

export function applyQemSessionUpdate(
  transcript: Transcript,
  { sessionId, update }: ConversationNews,
): readonly SessionEffect[] {
  switch (update.sessionUpdate) {
    case 'usage_update': {
      const { accumulatedInputTokens, accumulatedOutputTokens, accumulatedCost } = update
      // With 1200 input and 300 output tokens, `accumulatedTotalTokens` is 1500, while
      // `totalTokens` comes from `used` alone. An undefined cost leaves its key out of the object.
      const tokenState = {
        totalTokens: update.used,
        contextLimit: update.contextLimit,
        accumulatedInputTokens,
        accumulatedOutputTokens,
        accumulatedTotalTokens: accumulatedInputTokens + accumulatedOutputTokens,
        ...(accumulatedCost !== undefined && { accumulatedCost }),
      }
      return [{ type: 'tokenState', tokenState }]
    }
    case 'status_message': {
      const { type, message } = update.status
      // Returns before the append, so progress leaves no lasting message.
      if (type === 'progress') return [{ type: 'progressMessage', message }]
      transcript.append(createNotice(sessionId, message))
      return messagesChanged
    }
    case 'message_usage': {
      const { messageId, usage } = update
      // A missing id and an id that isn't found both fall back to the latest reply.
      const named = messageId ? transcript.findById(messageId) : undefined
      const position = named ?? transcript.findLast(isReply)
      if (position === undefined) return []
      transcript.update(position, (message) => ({
        ...message,
        metadata: { ...message.metadata, usage },
      }))
      return messagesChanged
    }
  }
}

import type { ChatMessage } from '../chat/messages'
import { chatStore, chatStoreReader } from '../chat/store'
import { sleep } from '../sleep'

// The backend cuts a conversation by the time of a message, and knows only whole seconds.

const second = 1000

/** The backend has no part in what stands only in this window: its questions and notices. */
const isOfWindow = ({ metadata, content }: ChatMessage) =>
  !metadata.agentVisible || content.every(({ type }) => type === 'actionRequired')

/** Tells whether a cut at this message leaves alone all that stands before it. */
export function canCutAt(messages: readonly ChatMessage[], { id, created }: ChatMessage): boolean {
  const position = messages.findIndex((message) => message.id === id)
  return messages
    .slice(0, position)
    .every((message) => isOfWindow(message) || message.created < created)
}

/**
 * Holds a prompt back until the second of the last words is over, so that the conversation can be
 * cut between them. The seconds of a backend elsewhere begin at other times: a whole one has to pass.
 */
export async function waitForOwnSecond(sessionId: string, prompt: ChatMessage): Promise<void> {
  const { messages = [], lastWordsAt } = chatStoreReader.getSnapshot(sessionId) ?? {}
  const last = messages.findLast((message) => message.id !== prompt.id && !isOfWindow(message))
  if (!last) return
  const created = last.created + 1
  if (prompt.created < created)
    chatStore.setMessages(
      sessionId,
      messages.map((message) => (message.id === prompt.id ? { ...message, created } : message)),
    )
  const wordsAt = lastWordsAt ?? last.created * second
  const pause = Math.min(second, wordsAt + second - Date.now())
  if (pause > 0) await sleep(pause)
}

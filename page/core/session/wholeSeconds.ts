import type { ChatMessage } from '../chat/chatMessage'
import { chatStore, chatStoreReader } from '../chat/store'
import { sleep } from '../sleep'

// The backend truncates a conversation at a time in whole seconds. So a prompt can be edited only
// if no earlier message has the same timestamp.

const second = 1000

/** Whether a message exists only in this window, such as a question or a notice. */
const isOfWindow = ({ metadata, content }: ChatMessage) =>
  !metadata.agentVisible || content.every(({ type }) => type === 'actionRequired')

/** Whether truncating the conversation at this message would keep all earlier ones. */
export function canCutAt(messages: readonly ChatMessage[], { id, created }: ChatMessage): boolean {
  const position = messages.findIndex((message) => message.id === id)
  return messages
    .slice(0, position)
    .every((message) => isOfWindow(message) || message.created < created)
}

/**
 * Delays a prompt until one second after the last message, so that their timestamps differ. The
 * backend's clock may be shifted against this one, so the start of the next second isn't enough.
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

import { useState } from 'react'
import { type ChatMessage, getToolRequests } from '../../../core/chat/messages'
import type { SessionSnapshot } from '../../../core/chat/snapshot'
import { useSessionPart } from '../../../core/chat/useSessionPart'
import { hasMeaningfulText } from './toolCallChains'

const isProse = (type: ChatMessage['content'][number]['type']) =>
  type === 'text' || type === 'thinking'

/** Words that a reply gains mean nothing for the messages around it. */
function hasOnlyNewWords(before: ChatMessage, after: ChatMessage): boolean {
  return (
    before.role === 'assistant' &&
    after.role === 'assistant' &&
    before.metadata.userVisible === after.metadata.userVisible &&
    before.metadata.inference === after.metadata.inference &&
    before.content.length === after.content.length &&
    before.content.every((item, index) => {
      const other = after.content[index]
      return item === other || (item.type === other?.type && isProse(item.type))
    }) &&
    (getToolRequests(after).length === 0 || hasMeaningfulText(before) === hasMeaningfulText(after))
  )
}

function hasSameStructure(before: readonly ChatMessage[], after: readonly ChatMessage[]): boolean {
  if (before === after) return true
  if (before.length !== after.length) return false
  // Runs for every streamed chunk, however long the conversation is.
  for (let index = after.length - 1; index >= 0; index -= 1) {
    const message = before[index]
    const other = after[index]
    if (message !== other && !(message && other && hasOnlyNewWords(message, other))) return false
  }
  return true
}

/**
 * The conversation as it stood when more than words were last added to a reply. What is worked out
 * from this list needn't be worked out again for every streamed chunk.
 */
export function useStructure(messages: readonly ChatMessage[]): readonly ChatMessage[] {
  const [structure, setStructure] = useState(messages)
  if (hasSameStructure(structure, messages)) return structure
  setStructure(messages)
  return messages
}

const none: readonly ChatMessage[] = []

/** The same of a session, for components that needn't be drawn again for streamed words. */
export function useSessionStructure(sessionId: string): readonly ChatMessage[] {
  const [select] = useState(() => {
    let structure = none
    return (snapshot?: SessionSnapshot) => {
      const messages = snapshot?.messages ?? none
      if (!hasSameStructure(structure, messages)) structure = messages
      return structure
    }
  })
  return useSessionPart(sessionId, select)
}

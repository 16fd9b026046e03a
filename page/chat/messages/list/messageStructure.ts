import { useState } from 'react'
import { type ChatMessage, getToolRequests } from '../../../core/chat/chatMessage'
import { emptySnapshot, getShownMessages, type SessionSnapshot } from '../../../core/chat/snapshot'
import { useSessionPart } from '../../../core/chat/useSessionPart'
import { hasMeaningfulText } from '../content/meaningfulText'

const isProse = (type: ChatMessage['content'][number]['type']) =>
  type === 'text' || type === 'thinking'

/** Whether only the text of a reply has grown, which can't affect other messages. */
function hasOnlyNewText(before: ChatMessage, after: ChatMessage): boolean {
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
  // Starts at the end, where changes are most likely, since this runs for every streamed chunk.
  for (let index = after.length - 1; index >= 0; index -= 1) {
    const message = before[index]
    const other = after[index]
    if (message !== other && !(message && other && hasOnlyNewText(message, other))) return false
  }
  return true
}

/**
 * Returns the messages, but ignores text added to replies: the result stays the same array until
 * anything else changes. Values computed from it needn't be recomputed for every streamed chunk.
 */
export function useStructure(messages: readonly ChatMessage[]): readonly ChatMessage[] {
  const [structure, setStructure] = useState(messages)
  if (hasSameStructure(structure, messages)) return structure
  setStructure(messages)
  return messages
}

/** Like `useStructure`, for components that read the session themselves. */
export function useSessionStructure(sessionId: string): readonly ChatMessage[] {
  const [select] = useState(() => {
    let structure = emptySnapshot.messages
    return (snapshot?: SessionSnapshot) => {
      const messages = getShownMessages(snapshot)
      if (!hasSameStructure(structure, messages)) structure = messages
      return structure
    }
  })
  return useSessionPart(sessionId, select)
}

import { useMemo } from 'react'
import { chatStoreReader } from '../../core/chat/store'
import type { ConversationActions } from '../messages/conversationActions'
import type { useTurns } from '../turn/useTurns'

const nothing = { msg: '', images: [] }

/** What the rows of a conversation can do, on top of the session's turns. */
export function useConversationActions(
  sessionId: string,
  turns: ReturnType<typeof useTurns>,
): ConversationActions {
  const { handleSubmit, onMessageUpdate, submitElicitationResponse } = turns
  return useMemo(
    () => ({
      onMessageUpdate,
      submitElicitationResponse,
      append: (text) => void handleSubmit({ msg: text, images: [] }),
      onResend({ id, text, images }) {
        const last = chatStoreReader.getSnapshot(sessionId)?.messages.at(-1)
        // The last message stands where it belongs already.
        const isLast = last?.role === 'user' && last.id === id
        const msg = text.trim()
        if (isLast) handleSubmit(nothing)
        else if (msg || images.length > 0) handleSubmit({ msg, images })
      },
      onRegenerate({ id, text, images }) {
        if (id) onMessageUpdate(id, text, 'edit', images)
      },
    }),
    [sessionId, handleSubmit, onMessageUpdate, submitElicitationResponse],
  )
}

import { useMemo } from 'react'
import { AppEvents, dispatchAppEvent } from '../../core/chat/events'
import { chatStoreReader } from '../../core/chat/store'
import type { ConversationActions } from '../messages/conversationActions'
import type { useTurns } from '../turn/useTurns'

const nothing = { msg: '', images: [] }

/** Whoever asks for an answer wants to see it, wherever the view was before. */
const showEnd = () => dispatchAppEvent(AppEvents.SCROLL_CHAT_TO_BOTTOM)

/** What the rows of a conversation can do, on top of the session's turns. */
export function useConversationActions(
  sessionId: string,
  turns: ReturnType<typeof useTurns>,
): ConversationActions {
  const { handleSubmit, onMessageUpdate, submitElicitationResponse } = turns
  return useMemo(
    () => ({
      onMessageUpdate(...message) {
        const isTaken = onMessageUpdate(...message)
        if (isTaken) showEnd()
        return isTaken
      },
      submitElicitationResponse,
      append: (text) => void handleSubmit({ msg: text, images: [] }),
      onResend({ id, text, images }) {
        const last = chatStoreReader.getSnapshot(sessionId)?.messages.at(-1)
        // The last message stands where it belongs already.
        const isLast = last?.role === 'user' && last.id === id
        const msg = text.trim()
        if (isLast) handleSubmit(nothing)
        else if (msg || images.length > 0) handleSubmit({ msg, images })
        showEnd()
      },
      onRegenerate({ id, text, images }) {
        if (id && onMessageUpdate(id, text, 'edit', images)) showEnd()
      },
    }),
    [sessionId, handleSubmit, onMessageUpdate, submitElicitationResponse],
  )
}

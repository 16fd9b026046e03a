import { useMemo } from 'react'
import { AppEvents, dispatchAppEvent } from '../../core/chat/events'
import { chatStoreReader } from '../../core/chat/store'
import { sendMessage } from '../../core/queue/sendMessage'
import { startTurn } from '../../core/session/startTurn'
import { followTurn } from '../../core/session/turnEnds'
import type { ConversationActions } from '../messages/conversationActions'
import type { useTurns } from '../turn/useTurns'

const nothing = { msg: '', images: [] }

/** Whoever asks for an answer wants to see it, wherever the view was before. */
const showEnd = () => dispatchAppEvent(AppEvents.SCROLL_CHAT_TO_BOTTOM)

/** What the rows of a conversation can do, on top of the session's turns. */
export function useConversationActions(
  sessionId: string,
  { onMessageUpdate, submitElicitationResponse }: ReturnType<typeof useTurns>,
): ConversationActions {
  return useMemo(
    () => ({
      onMessageUpdate(...message) {
        const isTaken = onMessageUpdate(...message)
        if (isTaken) showEnd()
        return isTaken
      },
      submitElicitationResponse,
      append: (text) => void sendMessage(sessionId, { msg: text, images: [] }),
      onResend({ id, text, images }) {
        const last = chatStoreReader.getSnapshot(sessionId)?.messages.at(-1)
        // The last message stands where it belongs already.
        const isLast = last?.role === 'user' && last.id === id
        const msg = text.trim()
        if (isLast) startTurn(sessionId, nothing, followTurn(sessionId))
        else if (msg || images.length > 0) sendMessage(sessionId, { msg, images })
        showEnd()
      },
      onRegenerate({ id, text, images }) {
        if (id && onMessageUpdate(id, text, 'edit', images)) showEnd()
      },
    }),
    [sessionId, onMessageUpdate, submitElicitationResponse],
  )
}

import { useMemo } from 'react'
import type { ChatSubmission } from '../../../core/chat/chatSubmission'
import { useSessionPart } from '../../../core/chat/useSessionPart'
import type { SessionRecord } from '../../../core/session/sessionRecord'
import { substituteRecipeParams } from '../recipe/substituteRecipeParams'
import type { useChat } from '../useChat'
import { useAutoSubmitInitialMessage } from './useAutoSubmitInitialMessage'

interface Options {
  sessionId: string
  chat: ReturnType<typeof useChat>
  /** What the session was opened with. */
  initialMessage?: ChatSubmission
  /** That message goes into the text box only. */
  noAutoSubmit?: boolean
  isReconnecting: boolean
}

function fillIn(text: string, session: SessionRecord | undefined): string {
  const values = session?.recipe?.prompt ? session.user_recipe_values : undefined
  return values ? substituteRecipeParams(text, values) : text
}

/** Sends what a new chat begins with, or answers the text that its composer begins with. */
export function useFirstMessage({
  sessionId,
  chat,
  initialMessage,
  noAutoSubmit = false,
  isReconnecting,
}: Options): string {
  const { session, chatState, handleSubmit } = chat
  const hasMessages = useSessionPart(sessionId, (snapshot) => !!snapshot?.messages.length)
  const message = useMemo(
    () => initialMessage && { ...initialMessage, msg: fillIn(initialMessage.msg, session) },
    [initialMessage, session],
  )
  const isForComposer = noAutoSubmit && !hasMessages
  useAutoSubmitInitialMessage({
    sessionId,
    session,
    hasMessages,
    chatState,
    initialMessage: message,
    canAutoSubmit: !isReconnecting && !isForComposer,
    handleSubmit,
  })

  if (hasMessages) return ''
  if (isForComposer && message?.msg) return message.msg
  // A message that goes out by itself mustn't stand in the composer too.
  return message ? '' : fillIn(session?.recipe?.prompt ?? '', session)
}

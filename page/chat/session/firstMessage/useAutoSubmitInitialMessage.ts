/*
 * Waits until a session is loaded and idle, lets `chooseFirstMessage` decide what to send and
 * submits it. After that the session is marked as done, and the route and the listeners of the
 * event are told to drop the message.
 */
import { useEffect, useRef } from 'react'
import type { ChatSubmission } from '../../../core/chat/chatSubmission'
import { AppEvents, dispatchAppEvent } from '../../../core/chat/events'
import { ChatState } from '../../../core/chat/messages'
import type { SessionRecord } from '../../../core/session/sessionRecord'
import { useChatRoute } from '../useChatRoute'
import { chooseFirstMessage } from './chooseFirstMessage'

interface Options {
  sessionId: string
  session?: SessionRecord
  hasMessages: boolean
  chatState: ChatState
  initialMessage?: ChatSubmission
  canAutoSubmit?: boolean
  /** False when the session can't take the message now. */
  handleSubmit: (submission: ChatSubmission) => boolean
}

/** Sends what a session was opened with, once. */
export function useAutoSubmitInitialMessage({
  sessionId,
  session,
  hasMessages,
  chatState,
  initialMessage,
  canAutoSubmit = true,
  handleSubmit,
}: Options) {
  const { shouldStartAgent, forget } = useChatRoute(sessionId)
  // Holds the session's id instead of a flag, so a component that moves on to another session can
  // send that one's message too.
  const submittedIn = useRef<string>(undefined)

  useEffect(() => {
    if (!session || !canAutoSubmit || chatState !== ChatState.Idle) return
    if (submittedIn.current === sessionId) return
    const opened = { session, hasMessages, initialMessage, shouldStartAgent }
    const submission = chooseFirstMessage(opened)
    if (!submission) return
    // A refused initial message leaves the session unmarked, so the next change of a dependency
    // tries again. A refused empty submission counts as done.
    const isSent = handleSubmit(submission)
    // Without a message to repeat there is nothing to wait for.
    if (!isSent && submission === initialMessage) return
    // Set before `forget`, whose change to the route can run this effect again.
    submittedIn.current = sessionId
    forget(['shouldStartAgent', 'initialMessage'])
    if (initialMessage) dispatchAppEvent(AppEvents.CLEAR_INITIAL_MESSAGE, { sessionId })
  }, [
    sessionId,
    session,
    hasMessages,
    chatState,
    initialMessage,
    canAutoSubmit,
    handleSubmit,
    shouldStartAgent,
    forget,
  ])
}

import { useEffect, useEffectEvent } from 'react'
import { useNavigate } from 'react-router'
import type { ChatSubmission } from '../../core/chat/chatSubmission'
import { AppEvents, dispatchAppEvent, onAppEvent } from '../../core/chat/events'

/** Shows a session that goes on from another one, and lets it begin with the user's message. */
export function useForkedSessions() {
  const navigate = useNavigate()
  const open = useEffectEvent((path: string, initialMessage: ChatSubmission) =>
    navigate(path, { state: { disableAnimation: true, initialMessage } }),
  )
  useEffect(
    () =>
      onAppEvent(AppEvents.SESSION_FORKED, (fork) => {
        dispatchAppEvent(AppEvents.SESSION_CREATED)
        const query = new URLSearchParams({ resumeSessionId: fork.newSessionId })
        if (fork.shouldStartAgent) query.set('shouldStartAgent', 'true')
        open(`/pair?${query}`, { msg: fork.editedMessage, images: fork.editedImages })
      }),
    [],
  )
}

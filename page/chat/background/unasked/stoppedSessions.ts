import { z } from 'zod'
import { AppEvents, onAppEvent } from '../../../core/chat/events'
import { chatStoreGlobal, chatStoreReader } from '../../../core/chat/store'
import { createStoredRecord } from '../storedRecord'

const mostRemembered = 200

/** When the user stopped a session in which nobody has written since, in any window. */
const stops = createStoredRecord('qem.stoppedSessions.v1', z.number())

export function noteStop(sessionId: string): void {
  const known = stops.list()
  if (known[0] && known.length >= mostRemembered) stops.remove(known[0][0])
  stops.set(sessionId, Date.now())
}

export const forgetStop = stops.remove

/** The user wants this session left alone, until writing in it again. */
export const isStopped = (sessionId: string): boolean =>
  !!chatStoreReader.getSnapshot(sessionId)?.pendingCancelPromptAttemptId ||
  stops.get(sessionId) !== undefined

/** Notes every stop, and that a later prompt ends it: while it lasts only the user can send one. */
export function followStops(): () => void {
  const seen = new Map<string, string | null>()
  const stopFollowing = chatStoreGlobal.subscribeAll((sessionId, snapshot) => {
    const { activePromptAttemptId, pendingCancelPromptAttemptId } = snapshot
    const state = pendingCancelPromptAttemptId ? 'stopped' : activePromptAttemptId
    if (state === seen.get(sessionId)) return
    seen.set(sessionId, state)
    if (state === 'stopped') noteStop(sessionId)
    else if (state) forgetStop(sessionId)
  })
  const stopListening = onAppEvent(AppEvents.SESSION_DELETED, ({ sessionId }) =>
    noteStop(sessionId),
  )
  return () => {
    stopFollowing()
    stopListening()
  }
}

import { z } from 'zod'
import { AppEvents, onAppEvent } from '../../../core/chat/events'
import { chatStoreGlobal, chatStoreReader } from '../../../core/chat/store'
import { isFromHuman } from '../conversation'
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

/** Notes every stop, and that the user's next message ends it. */
export function followStops(): () => void {
  const seen = new Map<string, string | null>()
  const stopFollowing = chatStoreGlobal.subscribeAll((sessionId, snapshot) => {
    const { activePromptAttemptId, pendingCancelPromptAttemptId } = snapshot
    const state = pendingCancelPromptAttemptId ? 'stopped' : activePromptAttemptId
    if (state === seen.get(sessionId)) return
    seen.set(sessionId, state)
    const prompt = snapshot.messages.at(-1)
    if (state === 'stopped') noteStop(sessionId)
    else if (state && (!prompt || isFromHuman(prompt))) forgetStop(sessionId)
  })
  const stopListening = onAppEvent(AppEvents.SESSION_DELETED, ({ sessionId }) =>
    noteStop(sessionId),
  )
  return () => {
    stopFollowing()
    stopListening()
  }
}

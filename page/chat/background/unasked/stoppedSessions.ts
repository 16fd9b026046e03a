import { z } from 'zod'
import { AppEvents, onAppEvent } from '../../../core/appEvents'
import { chatStoreGlobal, chatStoreReader } from '../../../core/chat/store'
import { createStoredRecord } from '../../../core/storedRecord'
import { isFromHuman } from '../sinceLastHuman'

const mostRemembered = 200

/**
 * Sessions that the user has stopped and not written in since, with the time. Shared by all
 * windows.
 */
const stops = createStoredRecord('qem.stoppedSessions.v1', z.number(), mostRemembered)

export const noteStop = (sessionId: string): void => stops.set(sessionId, Date.now())

export const forgetStop = stops.remove

/** Whether the user has stopped the session and hasn't written in it since. */
export const isStopped = (sessionId: string): boolean =>
  !!chatStoreReader.getSnapshot(sessionId)?.pendingCancelPromptAttemptId ||
  stops.get(sessionId) !== undefined

/** Records stops, and forgets them when the user writes in the session again. */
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

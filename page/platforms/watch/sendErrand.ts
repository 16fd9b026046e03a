import { chatStoreReader } from '../../core/chat/store'
import { isTurnRunning } from '../../core/chat/turnStatus'
import type { PromptText } from '../../core/consent/promptText'
import { sessionApi } from '../../core/session/sessionApi'
import { createErrands } from './chooseErrand'
import { ensureWatchSession } from './watchSession'
import { equipWatchSession } from './watchTools'

/** Sends a prompt that the user didn't write. False when the session can't take it now. */
export type PromptUnasked = (
  sessionId: string,
  text: PromptText,
  images: [],
  occasion: { isWelcome: boolean },
) => boolean

/** Runs the session in which an agent watches over the platform for its user. */
export function createWatch() {
  const { findNext, ...errands } = createErrands()
  const equipped = new Set<string>()

  /** Loads the session and gives it its tools. False when it isn't ready for prompts. */
  async function open(sessionId: string): Promise<boolean> {
    await sessionApi.loadSession(sessionId)
    const snapshot = chatStoreReader.getSnapshot(sessionId)
    if (!snapshot?.session || snapshot.sessionLoadError) return false
    if (!equipped.has(sessionId) && (await equipWatchSession(sessionId))) equipped.add(sessionId)
    return equipped.has(sessionId)
  }

  return {
    ...errands,
    /** Sends the agent what is due next. When the session is busy, that waits for the next call. */
    async promptNext(userId: string, promptUnasked: PromptUnasked, signal?: AbortSignal) {
      const profile = await hostBridge.getAqoWatchProfile()
      // Right after a sign-in, the profile may still be the last user's.
      if (profile?.userId !== userId || profile.stage === 'unknown') return
      const session = await ensureWatchSession(profile)
      if (!session || session.isRunning) return
      if (isTurnRunning(chatStoreReader.getSnapshot(session.id))) return
      const errand = await findNext(profile, session)
      if (!errand || !(await open(session.id)) || signal?.aborted) return
      const { text, isNews, markReported } = errand
      if (promptUnasked(session.id, text, [], { isWelcome: isNews }) || !isNews) markReported()
    },
  }
}

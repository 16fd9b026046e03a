import { chatStoreReader } from '../../core/chat/store'
import { isTurnRunning } from '../../core/chat/turnStatus'
import { sessionApi } from '../../core/session/sessionApi'
import { createErrands } from './errands'
import { ensureWatchSession } from './watchSession'
import { equipWatchSession } from './watchTools'

/** Writes to an agent without its user; false when the session can't take that now. */
export type PromptUnasked = (
  sessionId: string,
  text: string,
  images: [],
  occasion: { isWelcome: boolean },
) => boolean

/** Runs the session in which an agent watches over the platform for its user. */
export function createWatch() {
  const { findNext, ...errands } = createErrands()
  const equipped = new Set<string>()

  /** Makes the session ready to be written to, in this window's backend. */
  async function open(sessionId: string): Promise<boolean> {
    await sessionApi.loadSession(sessionId)
    const snapshot = chatStoreReader.getSnapshot(sessionId)
    if (!snapshot?.session || snapshot.sessionLoadError) return false
    if (!equipped.has(sessionId) && (await equipWatchSession(sessionId))) equipped.add(sessionId)
    return equipped.has(sessionId)
  }

  return {
    ...errands,
    /** Tells the agent what is due next. What it can't take now waits for another time. */
    async tellNext(userId: string, promptUnasked: PromptUnasked, signal?: AbortSignal) {
      const profile = await hostBridge.getAqoWatchProfile()
      // After a sign-in the profile is that of the last user for a moment.
      if (profile?.userId !== userId || profile.stage === 'unknown') return
      const session = await ensureWatchSession(profile)
      if (!session || session.isRunning) return
      if (isTurnRunning(chatStoreReader.getSnapshot(session.id))) return
      const errand = await findNext(profile, session)
      if (!errand || !(await open(session.id)) || signal?.aborted) return
      const { text, isNews, settle } = errand
      if (promptUnasked(session.id, text, [], { isWelcome: isNews }) || !isNews) settle()
    },
  }
}

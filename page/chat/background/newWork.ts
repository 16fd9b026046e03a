import { autoResume } from './autoResume/autoResume'
import { findObstacle } from './unasked/promptUnasked'

/** Why a session can't be given new work now; a turn that was cut off goes first. */
export const findObstacleToNewWork = (sessionId: string): string | undefined =>
  findObstacle(sessionId) ??
  (autoResume.getState(sessionId).phase === 'idle' ? undefined : 'resuming')

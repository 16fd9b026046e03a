import { autoResume } from './autoResume/autoResume'
import { findObstacle } from './unasked/promptUnasked'

/** Why a session can't be given new work now; a turn that was cut off goes first. */
export const findObstacleToNewWork = (
  sessionId: string,
  occasion?: Parameters<typeof findObstacle>[1],
): string | undefined =>
  findObstacle(sessionId, occasion) ??
  (autoResume.getState(sessionId).phase === 'idle' ? undefined : 'resuming')

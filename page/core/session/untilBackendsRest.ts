import { reloadMs } from '../holdForWindow'
import { sleep } from '../sleep'
import { getSessionInfo } from './sessionList'

const pauseMs = 500

/** Waits until no backend runs a turn in the session, but not much longer than a reload takes. */
export async function untilBackendsRest(sessionId: string): Promise<void> {
  for (const end = Date.now() + reloadMs; Date.now() < end; await sleep(pauseMs)) {
    const info = await getSessionInfo(sessionId).catch(() => undefined)
    if (!info?.isRunning) return
  }
}

import type { LiveSession } from './live'
import { changeSession } from './sessions'

/** A title of the agent's making, told to everybody who watches. */
export function setTitle(session: LiveSession, title: string): void {
  changeSession(session.id, (stored) => {
    stored.title = title
  })
  session.update({ sessionUpdate: 'session_info_update', title })
}

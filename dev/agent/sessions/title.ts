import type { LiveSession } from './live'
import { changeSession } from './sessions'

/** Stores the title and sends it to all viewers. */
export function setTitle(session: LiveSession, title: string): void {
  changeSession(session.id, (stored) => {
    stored.title = title
  })
  session.update({ sessionUpdate: 'session_info_update', title })
}

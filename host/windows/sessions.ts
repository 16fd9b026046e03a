import { type Session, session } from 'electron'

/** The storage that all windows of the application share. */
export const windowPartition = 'persist:qem'

export const windowSession = (): Session => session.fromPartition(windowPartition)

/** The sessions of pages and of the host's own requests. */
export const allSessions = (): Session[] => [session.defaultSession, windowSession()]

import { type Session, session } from 'electron'

/** Storage partition that all windows share. */
export const windowPartition = 'persist:qem'

export const windowSession = (): Session => session.fromPartition(windowPartition)

/** Sessions of the pages and of the host's own requests. */
export const allSessions = (): Session[] => [session.defaultSession, windowSession()]

import { dayKey } from '../../core/localTime'

// What the watch has been told already, in whichever window. Where the browser's storage doesn't
// work, each window knows only for itself.

const handledKey = 'qem.aqo.watch.handled'
const mostHandled = 200
const ownCopies = new Map<string, string>()

function read(key: string): string | null {
  try {
    return ownCopies.get(key) ?? localStorage.getItem(key)
  } catch {
    return null
  }
}

function write(key: string, text: string) {
  try {
    localStorage.setItem(key, text)
    ownCopies.delete(key)
  } catch {
    ownCopies.set(key, text)
  }
}

function readHandled(): string[] {
  try {
    const batches: unknown = JSON.parse(read(handledKey) ?? '[]')
    return Array.isArray(batches) ? batches.map(String) : []
  } catch {
    return []
  }
}

/** A batch of notifications is known by their ids. */
export const isWatchHandled = (batch: string): boolean => readHandled().includes(batch)

export const markWatchHandled = (batch: string): void =>
  write(handledKey, JSON.stringify([...readHandled(), batch].slice(-mostHandled)))

const ownerKey = (sessionId: string) => `qem.aqo.watch.owner.${sessionId}`

/** Each user of this computer has a watch of their own, which knows their affairs. */
export const markWatchOwner = (sessionId: string, userId: string): void =>
  write(ownerKey(sessionId), userId)

export const isWatchOfAnother = (sessionId: string, userId: string): boolean =>
  (read(ownerKey(sessionId)) ?? userId) !== userId

const loopKey = (userId: string) => `qem.aqo.watch.loopNudge.${userId}`
const today = () => dayKey(new Date())

export const isNudgedToday = (userId: string): boolean => read(loopKey(userId)) === today()
export const markNudged = (userId: string): void => write(loopKey(userId), today())

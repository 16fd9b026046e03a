import { dayKey } from '../../core/localTime'

// Notifications that the watch has reported, shared by all windows. Without storage, `ownCopies`
// keeps them for this window.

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

/** `batch` consists of the ids of its notifications. */
export const isWatchHandled = (batch: string): boolean => readHandled().includes(batch)

export const markWatchHandled = (batch: string): void =>
  write(handledKey, JSON.stringify([...readHandled(), batch].slice(-mostHandled)))

const ownerKey = (sessionId: string) => `qem.aqo.watch.owner.${sessionId}`

/** Each user of this computer has a watch session of their own, as it contains private matters. */
export const markWatchOwner = (sessionId: string, userId: string): void =>
  write(ownerKey(sessionId), userId)

export const isWatchOfAnother = (sessionId: string, userId: string): boolean =>
  (read(ownerKey(sessionId)) ?? userId) !== userId

const loopKey = (userId: string) => `qem.aqo.watch.loopNudge.${userId}`
const today = () => dayKey(new Date())

export const isNudgedToday = (userId: string): boolean => read(loopKey(userId)) === today()
export const markNudged = (userId: string): void => write(loopKey(userId), today())

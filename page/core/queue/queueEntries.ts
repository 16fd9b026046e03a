import { z } from 'zod'
import { isRecord } from '../isRecord'
import { historyKey } from './chatHistoryStore'
import { type ChatQueueState, emptyQueue } from './queueState'

/**
 * Prefix of the storage entries. Each window has an entry of its own, with its queues by chat, so
 * that windows don't overwrite each other's. Earlier versions had a single entry, without an id
 * behind the prefix.
 */
export const storageKey = 'qem.chatQueue.v1'

const message = z.object({
  id: z.string(),
  content: z.string(),
  timestamp: z.number(),
  /** Null when the storage had no room for the images. */
  images: z
    .array(z.looseObject({ data: z.string(), mimeType: z.string() }))
    .nullable()
    .default([]),
  isOpening: z.boolean().optional(),
  earlierCopies: z.number().nullish(),
  copiesWhenQueued: z.number().optional(),
  unconfirmedRunId: z.string().optional(),
  isHeldBack: z.boolean().optional(),
})
const sentMessage = message.extend({
  earlierCopies: z.number(),
  isSteer: z.boolean().optional(),
  replacedId: z.string().optional(),
})
const storedQueue = z.object({
  messages: z.array(message),
  sent: z.array(sentMessage).catch([]),
  paused: z.unknown().transform(Boolean),
  interruption: z.string().nullable().catch(null),
  sendAfterStopId: z.string().nullable().catch(null),
})

type QueueEntry = Record<string, unknown>

export function readEntry(name: string): QueueEntry {
  try {
    const entry: unknown = JSON.parse(localStorage.getItem(name) ?? '{}')
    return isRecord(entry) ? entry : {}
  } catch {
    return {}
  }
}

/** Returns undefined for a damaged record. Messages that lost their images wait for the user. */
export function toQueue(member: unknown): ChatQueueState | undefined {
  const { data } = storedQueue.safeParse(member)
  if (!data) return undefined
  return {
    ...emptyQueue,
    ...data,
    messages: data.messages.map((message) => ({ ...message, images: message.images ?? [] })),
    sent: data.sent.map(({ images, ...message }) => ({
      ...message,
      images: images ?? [],
      isHeldBack: message.isHeldBack || images === null,
    })),
    paused: data.paused || data.messages.some(({ images }) => images === null),
  }
}

const leaveOutImages = (member: string, value: unknown) =>
  member === 'images' && Array.isArray(value) && value.length > 0 ? null : value

function hasStored(name: string, text: string): boolean {
  try {
    localStorage.setItem(name, text)
    return true
  } catch {
    return false
  }
}

/**
 * If the storage is full, drops the prompt history, then the entry's images. If that isn't enough,
 * the old entry is removed too: its messages may have been sent since, and would be sent twice.
 */
export function writeEntry(name: string, entry: QueueEntry) {
  if (Object.keys(entry).length > 0) {
    const text = JSON.stringify(entry)
    if (hasStored(name, text)) return
    localStorage.removeItem(historyKey)
    if (hasStored(name, text) || hasStored(name, JSON.stringify(entry, leaveOutImages))) return
  }
  localStorage.removeItem(name)
}

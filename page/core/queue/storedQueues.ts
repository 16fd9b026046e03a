import { z } from 'zod'
import { isRecord } from '../isRecord'
import { type ChatQueueState, emptyQueue } from './queueState'

/** One entry for all windows: a record of queues by their key. */
export const storageKey = 'qem.chatQueue.v1'

type Entry = Record<string, unknown>

const storedQueue = z.object({
  messages: z
    .array(
      z.object({
        id: z.string(),
        content: z.string(),
        timestamp: z.number(),
        images: z.array(z.looseObject({ data: z.string(), mimeType: z.string() })).default([]),
      }),
    )
    .min(1),
  paused: z.unknown().transform(Boolean),
  interruption: z.string().nullable().catch(null),
  sendAfterStopId: z.string().nullable().catch(null),
})

export function parseEntry(text: string | null): Entry {
  try {
    const entry: unknown = JSON.parse(text ?? '{}')
    return isRecord(entry) ? entry : {}
  } catch {
    return {}
  }
}

export function toQueue(member: unknown): ChatQueueState {
  const { data } = storedQueue.safeParse(member)
  return data ? { ...emptyQueue, ...data } : emptyQueue
}

export function readEntry(): Entry {
  try {
    return parseEntry(localStorage.getItem(storageKey))
  } catch {
    return {}
  }
}

function writeMember(key: string, { inFlightIds: _, ...queue }: ChatQueueState) {
  const { [key]: _old, ...others } = readEntry()
  const entry = queue.messages.length > 0 ? { ...others, [key]: queue } : others
  if (Object.keys(entry).length === 0) localStorage.removeItem(storageKey)
  else localStorage.setItem(storageKey, JSON.stringify(entry))
}

/**
 * Puts one queue into the entry and leaves the others as they are. A full storage takes what it
 * has room for: what has gone out must not stay there, or it would go out once more.
 */
export function storeQueue(key: string, queue: ChatQueueState) {
  const withoutImages = queue.messages.filter(({ images }) => images.length === 0)
  for (const messages of [queue.messages, withoutImages, []]) {
    try {
      writeMember(key, { ...queue, messages })
      return
    } catch {
      // Then with less.
    }
  }
}

import type { AnyMessage, Stream } from '@agentclientprotocol/sdk/unstable'
import { messages } from '../../../protocol/fromBackend'
import { plainSessionUpdate } from '../../../protocol/plainUpdate'
import { isRecord } from '../isRecord'
import type { AcpClientHandlers } from './client'

type UpdateHandlers = Pick<AcpClientHandlers, 'sessionUpdate' | 'unstable_sessionUpdate'>

/** Batch of validated updates. A class, so that no JSON message from the backend can imitate it. */
class HistoryPart {
  readonly updates: ((handlers: UpdateHandlers) => Promise<void>)[] = []
}

/** Internal message that carries a batch of updates through the protocol library. */
export const historyPart = {
  method: 'history-part',
  read(params: unknown): HistoryPart {
    if (params instanceof HistoryPart) return params
    throw new TypeError('Parts of a history are put together in the window only')
  },
}

/** Batch size that takes a few milliseconds to process. */
const mostUpdates = 200
/** Longest time that updates wait for their batch, in milliseconds. */
const longestWaitMs = 300

function readUpdate({ method, params }: { method: string; params?: unknown }) {
  if (method === 'session/update') {
    const { data } = plainSessionUpdate.safeParse(params)
    return data && ((handlers: UpdateHandlers) => handlers.sessionUpdate(data))
  }
  if (method === messages.sessionUpdate.wire) {
    const { data } = messages.sessionUpdate.params.safeParse(params)
    return data && ((handlers: UpdateHandlers) => handlers.unstable_sessionUpdate(data))
  }
  return undefined
}

/**
 * Batches the updates of a chat that is loading. The backend sends its history as one message per
 * update, and the protocol library spends a task on each message. A batch ends when it is full, when
 * another message arrives, or after a short time. The order of messages stays the same.
 */
export function joinHistory(
  { readable, writable }: Stream,
  isLoading: (sessionId: string) => boolean,
): Stream {
  function readHistory(message: AnyMessage) {
    if (!('method' in message) || 'id' in message || !isRecord(message.params)) return undefined
    const { sessionId } = message.params
    return typeof sessionId === 'string' && isLoading(sessionId) ? readUpdate(message) : undefined
  }
  const reader = readable.getReader()
  const source: UnderlyingDefaultSource<AnyMessage> = {
    async pull(controller) {
      let part = new HistoryPart()
      let timer: ReturnType<typeof setTimeout> | undefined
      function passOn() {
        clearTimeout(timer)
        timer = undefined
        if (part.updates.length > 0)
          controller.enqueue({ jsonrpc: '2.0', method: historyPart.method, params: part })
        part = new HistoryPart()
      }
      try {
        while (part.updates.length < mostUpdates) {
          const { done, value } = await reader.read()
          const update = value && readHistory(value)
          if (!update) {
            passOn()
            return done ? controller.close() : controller.enqueue(value)
          }
          part.updates.push(update)
          timer ??= setTimeout(passOn, longestWaitMs)
        }
        passOn()
      } finally {
        // A lost connection ends the stream, which then takes nothing more.
        clearTimeout(timer)
      }
    },
    cancel: (reason) => reader.cancel(reason),
  }
  // No read-ahead: the previous message may end the loading and thereby the batching.
  return { readable: new ReadableStream(source, { highWaterMark: 0 }), writable }
}

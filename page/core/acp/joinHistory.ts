import type { AnyMessage, Stream } from '@agentclientprotocol/sdk/unstable'
import { messages } from '../../../protocol/messages'
import { plainSessionUpdate } from '../../../protocol/plainUpdate'
import { isRecord } from '../isRecord'
import type { AcpClientHandlers } from './client'

type UpdateHandlers = Pick<AcpClientHandlers, 'sessionUpdate' | 'unstable_sessionUpdate'>

/** Updates that have been checked. Being no JSON, it can't come from outside. */
class HistoryPart {
  readonly updates: ((handlers: UpdateHandlers) => Promise<void>)[] = []
}

/** The message that brings a part of a history, among those that come from the backend. */
export const historyPart = {
  method: 'history-part',
  read(params: unknown): HistoryPart {
    if (params instanceof HistoryPart) return params
    throw new TypeError('Parts of a history are put together in the window only')
  },
}

/** So many take a few milliseconds to work in. */
const mostUpdates = 200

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
 * A chat's history comes as one message for each of its updates, and the protocol library gives each
 * message a task of its own. So the updates of a chat that is loading wait for each other, until
 * there are many or something else comes, which is the answer to the loading at the latest. Nothing
 * is to be seen of them before that. All messages keep their order.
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
      const part = new HistoryPart()
      let next: AnyMessage | undefined
      while (!next && part.updates.length < mostUpdates) {
        const { done, value } = await reader.read()
        if (done) break
        const update = readHistory(value)
        if (update) part.updates.push(update)
        else next = value
      }
      if (part.updates.length > 0)
        controller.enqueue({ jsonrpc: '2.0', method: historyPart.method, params: part })
      if (next) controller.enqueue(next)
      else if (part.updates.length < mostUpdates) controller.close()
    },
    cancel: (reason) => reader.cancel(reason),
  }
  // Reads nothing ahead: only when a message has taken effect is it known whether the chat still loads.
  return { readable: new ReadableStream(source, { highWaterMark: 0 }), writable }
}

import { on } from 'node:events'
import type { AnyMessage, Stream } from '@agentclientprotocol/sdk/unstable'
import type { WebSocket } from 'ws'

/** Transports one JSON-RPC message per text frame, in both directions. */
export function socketStream(socket: WebSocket): Stream {
  const frames = on(socket, 'message', { close: ['close'] })
  return {
    readable: new ReadableStream<AnyMessage>({
      async pull(controller) {
        const frame = await frames.next()
        if (frame.done) controller.close()
        else controller.enqueue(JSON.parse(String(frame.value[0])))
      },
    }),
    writable: new WritableStream<AnyMessage>({
      write: (message) =>
        new Promise((resolve, reject) => {
          socket.send(JSON.stringify(message), (error) => (error ? reject(error) : resolve()))
        }),
      close: () => socket.close(),
      abort: () => socket.terminate(),
    }),
  }
}

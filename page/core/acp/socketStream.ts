import { createWebSocketStream } from '@agentclientprotocol/sdk/experimental/ws-client'

// The protocol library reuses a MessageChannel only if its ports have Node's `unref`, and otherwise
// creates one for every message. In a browser `unref` has nothing to do.
if (!('unref' in MessagePort.prototype)) Object.assign(MessagePort.prototype, { unref() {} })

export function openSocketStream(url: string) {
  /**
   * Hides error events, which have no message but would become the error that callers get. The
   * close event that always follows ends the stream as well.
   */
  class BackendSocket extends WebSocket {
    override addEventListener(type: string, listener: EventListener) {
      if (type !== 'error') super.addEventListener(type, listener)
    }
  }
  return createWebSocketStream(url, { WebSocket: BackendSocket })
}

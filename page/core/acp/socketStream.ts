import { createWebSocketStream } from '@agentclientprotocol/sdk/experimental/ws-client'

// The protocol library opens a message channel for every message, and keeps one only where its ports
// can be told not to hold a program back from ending. In a browser they never do.
if (!('unref' in MessagePort.prototype)) Object.assign(MessagePort.prototype, { unref() {} })

export function openSocketStream(url: string) {
  /**
   * An error event tells no reason, and callers would get it as their error. The close event that
   * always follows it ends the stream just as well.
   */
  class BackendSocket extends WebSocket {
    override addEventListener(type: string, listener: EventListener) {
      if (type !== 'error') super.addEventListener(type, listener)
    }
  }
  return createWebSocketStream(url, { WebSocket: BackendSocket })
}

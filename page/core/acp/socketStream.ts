import { createWebSocketStream } from '@agentclientprotocol/sdk/experimental/ws-client'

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

import { EventEmitter } from 'node:events'
import type { MainFrame, WebContents } from './webContents'

type Handler = (event: object, ...args: unknown[]) => unknown

class IpcMain extends EventEmitter {
  private readonly handlers = new Map<string, Handler>()

  handle(channel: string, handler: Handler): void {
    if (this.handlers.has(channel)) {
      throw new Error(`Attempted to register a second handler for '${channel}'`)
    }
    this.handlers.set(channel, handler)
  }

  async invoke(channel: string, event: object, args: unknown[]): Promise<unknown> {
    const handler = this.handlers.get(channel)
    if (!handler) throw new Error(`No handler registered for '${channel}'`)
    return handler(event, ...args)
  }

  /** Emits a synchronous message. Resolves with the `returnValue` that a listener assigns. */
  ask(channel: string, event: object, args: unknown[]): Promise<unknown> {
    return new Promise((resolve) => {
      const answerable = Object.defineProperty(event, 'returnValue', { set: resolve })
      if (this.emit(channel, answerable, ...args)) return
      console.warn(`ipcRenderer.sendSync() was called with '${channel}' channel without listeners.`)
      resolve(undefined)
    })
  }
}

export const ipcMain = new IpcMain()

export function ipcEvent(sender: WebContents, senderFrame: MainFrame) {
  const reply = (channel: string, ...args: unknown[]) => sender.send(channel, ...args)
  const { processId, routingId: frameId } = senderFrame
  return { type: 'frame', sender, senderFrame, processId, frameId, reply }
}

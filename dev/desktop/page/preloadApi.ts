import type { HostChannel } from './hostChannel'

type Listener = (event: object, ...args: unknown[]) => void

/** The part of `require('electron')` for preload scripts, except for the context bridge. */
export function createPreloadApi(host: HostChannel) {
  const listeners: { channel: string; listener: Listener }[] = []
  host.onEvent((channel, args) => {
    for (const entry of listeners.filter((entry) => entry.channel === channel)) {
      entry.listener({}, ...args)
    }
  })

  const ipcRenderer = {
    async invoke(channel: string, ...args: unknown[]): Promise<unknown> {
      try {
        return await host.request({ type: 'invoke', channel, args })
      } catch (error) {
        throw new Error(`Error invoking remote method '${channel}': ${error}`)
      }
    },
    send: (channel: string, ...args: unknown[]) => host.tell({ type: 'send', channel, args }),
    sendSync: (channel: string, ...args: unknown[]) =>
      host.ask({ type: 'sendSync', channel, args }),
    on(channel: string, listener: Listener) {
      listeners.push({ channel, listener })
      return ipcRenderer
    },
    removeListener(channel: string, listener: Listener) {
      const at = listeners.findIndex(
        (entry) => entry.channel === channel && entry.listener === listener,
      )
      if (at >= 0) listeners.splice(at, 1)
      return ipcRenderer
    },
  }

  const webUtils = {
    /** Pauses the page, so that the host process can write the file's path to `asked`. */
    getPathForFile(file: File): string {
      const asked = { file, path: '' }
      // biome-ignore lint/suspicious/noDebugger: the host process waits for this pause
      debugger
      return asked.path
    },
  }

  return { ipcRenderer, webUtils }
}

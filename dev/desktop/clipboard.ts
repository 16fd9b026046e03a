import { trace } from './trace'
import { openWindows } from './windowList'

let held = ''

/** Writes through one of Chromium's pages, because Chromium owns the clipboard. */
export const clipboard = {
  async writeText(text: string): Promise<void> {
    held = text
    trace('clipboard.writeText', text)
    await openWindows.at(-1)?.webContents.writeClipboard(text)
  },
  readText: async (): Promise<string> => held,
}

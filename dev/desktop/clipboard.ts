import { trace } from './trace'
import { openWindows } from './windowList'

let held = ''

/** Chromium owns the clipboard, so one of its pages does the writing. */
export const clipboard = {
  async writeText(text: string): Promise<void> {
    held = text
    trace('clipboard.writeText', text)
    await openWindows.at(-1)?.webContents.writeClipboard(text)
  },
  readText: async (): Promise<string> => held,
}

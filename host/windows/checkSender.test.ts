import { BrowserWindow, type IpcMainEvent } from 'electron'
import { afterEach, expect, test, vi } from 'vitest'
import { registerChatWindow } from './chatWindows'
import { requireApplicationPage, requireAuthorizedWindow } from './checkSender'
import { rendererEntryUrl } from './entryPage'

const windowOf = (id: number) => ({ id, once: () => {} }) as unknown as BrowserWindow
const chatWindow = windowOf(1)
const otherWindow = windowOf(2)
registerChatWindow(chatWindow)

const page = `${rendererEntryUrl()}#/pair?`
const inner = { url: page, parent: { url: page, parent: null } }

afterEach(() => vi.restoreAllMocks())

test.each([
  ['the page of a chat window', chatWindow, { url: page, parent: null }, 'page, files'],
  ['the page of another window', otherWindow, { url: page, parent: null }, 'page'],
  ['a frame within the page', chatWindow, inner, ''],
  ['another page', chatWindow, { url: 'file:///tmp/index.html', parent: null }, ''],
  ['a page that is gone', chatWindow, null, ''],
  ['no window', null, { url: page, parent: null }, ''],
])('%s has access only to what it should', (_case, window, senderFrame, allowed) => {
  vi.spyOn(BrowserWindow, 'fromWebContents').mockReturnValue(window)
  const request = { sender: {}, senderFrame } as unknown as IpcMainEvent
  const passes = (check: (request: IpcMainEvent) => BrowserWindow) => {
    try {
      return check(request) === window
    } catch {
      return false
    }
  }
  const passed = { page: passes(requireApplicationPage), files: passes(requireAuthorizedWindow) }
  const names = Object.entries(passed).flatMap(([name, passes]) => (passes ? [name] : []))
  expect(names.join(', ')).toBe(allowed)
})

import { BrowserWindow, type IpcMainEvent, type IpcMainInvokeEvent } from 'electron'
import { isChatWindow } from './chatWindows'
import { isApplicationPage } from './entryPage'

// `caller` in a member's row of `bridge/members.ts` chooses one of these checks.

type Request = Pick<IpcMainEvent | IpcMainInvokeEvent, 'sender' | 'senderFrame'>

/** The sender's window, if the request comes from the application's own top-level page. */
function findApplicationWindow({ sender, senderFrame }: Request): BrowserWindow | undefined {
  const isOwnPage =
    senderFrame !== null && senderFrame.parent === null && isApplicationPage(senderFrame.url)
  return (isOwnPage && BrowserWindow.fromWebContents(sender)) || undefined
}

/** Returns the sender's window. Throws for frames within the page and for foreign pages. */
export function requireApplicationPage(request: Request): BrowserWindow {
  const window = findApplicationWindow(request)
  if (!window) throw new Error('Only the pages of Qem can ask this')
  return window
}

/** Stricter check for access to the user's files: only pages of chat windows pass. */
export function requireAuthorizedWindow(request: Request): BrowserWindow {
  const window = findApplicationWindow(request)
  if (!window || !isChatWindow(window)) {
    throw new Error('This renderer is not authorized for local file access')
  }
  return window
}

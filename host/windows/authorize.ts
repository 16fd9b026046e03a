import { BrowserWindow, type IpcMainEvent, type IpcMainInvokeEvent } from 'electron'
import { isApplicationPage } from './entryPage'
import { isChatWindow } from './registry'

type Request = Pick<IpcMainEvent | IpcMainInvokeEvent, 'sender' | 'senderFrame'>

/** The sender's window, when the request comes from the application's own page in it. */
function findApplicationWindow({ sender, senderFrame }: Request): BrowserWindow | undefined {
  const isOwnPage =
    senderFrame !== null && senderFrame.parent === null && isApplicationPage(senderFrame.url)
  return (isOwnPage && BrowserWindow.fromWebContents(sender)) || undefined
}

/** Answers the sender's window; throws for frames within the page and for any other page. */
export function requireApplicationPage(request: Request): BrowserWindow {
  const window = findApplicationWindow(request)
  if (!window) throw new Error('Only the pages of Qem can ask this')
  return window
}

/** The stricter check for what reaches the user's files: the page must be that of a chat window. */
export function requireAuthorizedWindow(request: Request): BrowserWindow {
  const window = findApplicationWindow(request)
  if (!window || !isChatWindow(window)) {
    throw new Error('This renderer is not authorized for local file access')
  }
  return window
}

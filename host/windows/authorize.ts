import type { BrowserWindow, IpcMainEvent, IpcMainInvokeEvent } from 'electron'

type Request = IpcMainEvent | IpcMainInvokeEvent
export declare function requireApplicationPage(request: Request): BrowserWindow
export declare function requireAuthorizedWindow(request: Request): BrowserWindow

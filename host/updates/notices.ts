import { app, Notification } from 'electron'
import { showNotification } from '../system/notifications'
import { bringForward } from '../windows/openWindows'
import { sendWhenReady } from '../windows/pageMessages'
import { listChatWindows } from '../windows/registry'
import { updateText } from './texts'
import type { Notice } from './updater'

export function showNotice(notice: Notice, version: string): void {
  if (!Notification.isSupported()) return
  const locale = app.getLocale()
  const title = updateText(`${notice}Title`, locale, { version })
  showNotification({ title, body: updateText(`${notice}Body`, locale) }, openUpdatePage)
}

/** Shows the update section of the settings, when there is a window to show it in. */
export function openUpdatePage(): void {
  const [window] = listChatWindows()
  if (!window) return
  bringForward(window)
  sendWhenReady(window, 'set-view', 'settings', 'update')
}

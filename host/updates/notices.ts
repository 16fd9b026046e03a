/*
 * Shows update notices as system notifications and hands each one the function that opens the
 * update page. Where notifications aren't supported, nothing is shown.
 */
import { app, Notification } from 'electron'
import { showNotification } from '../system/notifications'
import { bringChatWindowForward } from '../windows/bringForward'
import { sendWhenReady } from '../windows/sendWhenReady'
import { updateText } from './texts'
import type { Notice } from './updater'

export function showNotice(notice: Notice, version: string): void {
  if (!Notification.isSupported()) return
  const locale = app.getLocale()
  // The notice's name forms the keys: "ready" needs both readyTitle and readyBody among the texts.
  const title = updateText(`${notice}Title`, locale, { version })
  showNotification({ title, body: updateText(`${notice}Body`, locale) }, openUpdatePage)
}

/** Shows the update section of the settings, in a new window if there is none. */
export async function openUpdatePage(): Promise<void> {
  const window = await bringChatWindowForward()
  if (window) sendWhenReady(window, 'set-view', 'settings', 'update')
}

import { app } from 'electron'
import { showUnreadInTray } from './tray'

/** Shows the number of unread messages on the application's icon and in the tray. */
export function setUnreadBadge(count: unknown): void {
  const unread = Math.max(0, Math.floor(Number(count)) || 0)
  app.setBadgeCount(unread)
  showUnreadInTray(unread)
}

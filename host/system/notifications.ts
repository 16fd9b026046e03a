import { type BrowserWindow, Notification } from 'electron'
import type { NotificationRequest } from '../../bridge/records/system'
import { withoutTags } from '../../bridge/withoutTags'
import { log } from '../log'
import { bringChatWindowForward, bringForward } from '../windows/openWindows'
import { sendWhenReady } from '../windows/pageMessages'
import { isChatWindow } from '../windows/registry'

/** The runtime forgets the click on a notification that nobody holds. */
const shown = new Set<Notification>()

export function showNotification(
  texts: { title: string; body: string },
  onClick: () => void | Promise<void>,
): void {
  const notification = new Notification(texts)
  notification.on('close', () => shown.delete(notification))
  notification.on('click', async () => {
    shown.delete(notification)
    try {
      await onClick()
    } catch (error) {
      log.error('The click on a notification failed:', error)
    }
  })
  shown.add(notification)
  notification.show()
}

const longestText = 1000
const longestSessionId = 128

/** The texts that a page may show, without markup, or the reason why not. */
export function readNotification(request: unknown): NotificationRequest | string {
  if (typeof request !== 'object' || request === null) return 'Invalid notification data'
  const { title, body, sessionId }: Partial<Record<keyof NotificationRequest, unknown>> = request
  if (typeof title !== 'string' || typeof body !== 'string') {
    return 'Invalid notification title or body'
  }
  if (Math.max(title.length, body.length) > longestText)
    return 'Notification title or body too long'
  const isSession = typeof sessionId === 'string' && sessionId.length <= longestSessionId
  return {
    title: withoutTags(title),
    body: withoutTags(body),
    ...(isSession && { sessionId }),
  }
}

/** Shows what a page asks for. A click leads back to that page, and to the session it is about. */
export function showPageNotification(sender: BrowserWindow, request: unknown): void {
  const notification = readNotification(request)
  if (typeof notification === 'string') {
    log.error(notification)
    return
  }
  const { title, body, sessionId } = notification
  try {
    showNotification({ title, body }, async () => {
      const window = sender.isDestroyed() ? await bringChatWindowForward() : sender
      if (!window) return
      bringForward(window)
      if (sessionId && isChatWindow(window)) sendWhenReady(window, 'open-session', sessionId)
    })
  } catch (error) {
    log.error('Error showing notification:', error)
  }
}

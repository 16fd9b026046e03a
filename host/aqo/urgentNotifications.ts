import { Notification } from 'electron'
import type { AqoNotification } from '../../bridge/records/aqo'
import { withoutTags } from '../../bridge/withoutTags'
import { log } from '../log'
import { loadSettings } from '../settings/settings'
import { showNotification } from '../system/notifications'
import { playSound } from '../system/soundPlayer'
import { showAllWindows } from '../windows/bringForward'
import { listChatWindows } from '../windows/chatWindows'
import { sendWhenReady } from '../windows/sendWhenReady'

/** Categories that don't alert the user. All others, even unknown ones, may be urgent. */
const quietScenes = new Set(['announce', 'platform_ops', 'pkg_download', 'cert', 'class', 'system'])

export const isAlertScene = ({ scene }: AqoNotification): boolean => !quietScenes.has(scene ?? '')

/** Alerts the user to each urgent item with a system notification, or with a sound alone. */
export function alertUser(items: AqoNotification[]): void {
  for (const item of items.filter(isAlertScene)) {
    if (!showAqoNotification(item)) playSound('notify', loadSettings().notificationSounds)
  }
}

/** Returns whether a notification is shown. */
function showAqoNotification({ title, body }: AqoNotification): boolean {
  if (!loadSettings().enableNotifications || !Notification.isSupported()) return false
  const content = {
    title: withoutTags(textOf(title) || 'AQO 通知').slice(0, 120),
    body: withoutTags(textOf(body)).slice(0, 300),
    sound: 'notify' as const,
  }
  try {
    showNotification(content, async () => {
      await showAllWindows()
      for (const window of listChatWindows()) sendWhenReady(window, 'aqo-open-notifications')
    })
    return true
  } catch (error) {
    log.error('[Main] AQO native notification failed:', error)
    return false
  }
}

/** The platform's records are unchecked, so a title may be anything. */
const textOf = (value: unknown): string => (typeof value === 'string' ? value : '')

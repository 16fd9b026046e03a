import { isOnScreen } from '../session/isOnScreen'

/** Whether notifications are enabled and the user isn't looking at the session. */
export async function shouldNotify(sessionId: string): Promise<boolean> {
  try {
    const [enabled, hasFocus] = await Promise.all([
      hostBridge.getSetting('enableNotifications'),
      hostBridge.isAnyWindowFocused(),
    ])
    return enabled === true && !(hasFocus && isOnScreen(sessionId))
  } catch (error) {
    console.warn('Failed to resolve notification settings:', error)
    return false
  }
}

import { createStore } from '../../core/store'

/** The user has clicked a notice on the desktop, and no bell of this window has opened for it yet. */
export const bellRequest = createStore({ isWanted: false })

/** Hears of clicks from the window's beginning, which the bell would miss. */
export function followBellRequests(): () => void {
  const listener = () => bellRequest.set({ isWanted: true })
  hostBridge.onAqoOpenNotifications(listener)
  return () => hostBridge.offAqoOpenNotifications(listener)
}

import { createStore } from '../../core/store'

/** Set when the user clicks a desktop notification, until the window's bell has opened its list. */
export const bellRequest = createStore({ isWanted: false })

/** Has to run from the window's start, as the click may come before the bell is rendered. */
export function followBellRequests(): () => void {
  const listener = () => bellRequest.set({ isWanted: true })
  hostBridge.onAqoOpenNotifications(listener)
  return () => hostBridge.offAqoOpenNotifications(listener)
}

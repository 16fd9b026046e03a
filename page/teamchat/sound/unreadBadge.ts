import { onConversationsSynced } from '../../core/aqo/conversations'
import { openColabConversation } from '../../core/aqo/openConversation'

/**
 * Shows the number of unread messages in all project groups on the application's badge, also while
 * the window is hidden. Returns the function that ends this.
 */
export function followUnreadBadge(): () => void {
  let unread: number | undefined
  function show() {
    if (unread !== undefined) hostBridge.setAqoBadge(unread).catch(() => {})
  }
  const stopListening = onConversationsSynced(({ conversations }) => {
    // What arrives in a group on screen is marked as read in a moment.
    const seen = document.hidden ? '' : openColabConversation.get()
    unread = conversations
      .filter(({ id }) => id !== seen)
      .reduce((sum, conversation) => sum + conversation.unread, 0)
    show()
  })
  /** The host sets the same badge for notifications, so set it again after those. */
  const onSessionEvent = ({ type }: { type: string }) => {
    if (type === 'unread') show()
  }
  hostBridge.onAqoSessionEvent(onSessionEvent)
  return () => {
    stopListening()
    hostBridge.offAqoSessionEvent(onSessionEvent)
  }
}

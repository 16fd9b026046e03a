import { AppEvents, dispatchAppEvent } from '../../../core/appEvents'
import { sendMessage } from '../../../core/sending/sendMessage'

/** Asks the agent to replace the conversation by a summary, which frees its context. */
export function compactConversation(sessionId: string): void {
  dispatchAppEvent(AppEvents.HIDE_ALERT_POPOVER)
  sendMessage(sessionId, { msg: '/compact', images: [] })
}

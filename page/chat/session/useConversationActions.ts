import { useMemo } from 'react'
import { useIntl } from 'react-intl'
import { isAcpReconnecting } from '../../core/acp/connection'
import { AppEvents, dispatchAppEvent } from '../../core/appEvents'
import { resendMessage, sendMessage } from '../../core/sending/sendMessage'
import { showInfoToast } from '../../ui/toasts/showToast'
import { qemMessageMessages } from '../messages/assistant/messages'
import type { ConversationActions } from '../messages/conversationActions'
import { userMessageMessages } from '../messages/user/messages'
import { loadingQemMessages } from '../status/messages'
import type { useTurnActions } from '../turn/useTurnActions'
import { confirmRegeneration } from './confirmRegeneration'
import { baseChatMessages } from './messages'

/** Scrolls to the end, because the user wants to see the reply to the message. */
const showEnd = () => dispatchAppEvent(AppEvents.SCROLL_CHAT_TO_BOTTOM)

/** Actions for the messages of a conversation. The functions are stable for each session. */
export function useConversationActions(
  sessionId: string,
  { onMessageUpdate, submitElicitationResponse }: ReturnType<typeof useTurnActions>,
): ConversationActions {
  const intl = useIntl()
  return useMemo(
    () => ({
      async onMessageUpdate(id, text, mode, images) {
        const button = userMessageMessages.editInPlace
        if (mode === 'edit' && !(await confirmRegeneration(sessionId, id, button, intl)))
          return 'cancelled'
        if (!onMessageUpdate(id, text, mode, images)) return 'refused'
        showEnd()
        return 'sent'
      },
      submitElicitationResponse,
      append: (text) => void sendMessage(sessionId, { msg: text, images: [] }),
      onResend({ id, text, images }) {
        resendMessage(sessionId, id, { msg: text, images })
        showEnd()
      },
      async onRegenerate({ id, text, images }) {
        const button = qemMessageMessages.regenerate
        if (!id || !(await confirmRegeneration(sessionId, id, button, intl))) return
        if (onMessageUpdate(id, text, 'edit', images)) return showEnd()
        const reason = isAcpReconnecting()
          ? baseChatMessages.reconnecting
          : loadingQemMessages.streaming
        showInfoToast({
          msg: intl.formatMessage(reason),
          toastOptions: { toastId: 'cannot-regenerate' },
        })
      },
    }),
    [sessionId, onMessageUpdate, submitElicitationResponse, intl],
  )
}

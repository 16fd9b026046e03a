import type { IntlShape } from 'react-intl'
import { isPrompt } from '../../core/chat/messageRoles'
import { chatStoreReader } from '../../core/chat/store'
import { allowsRewriting } from '../../core/session/updateMessage'
import { qemMessageMessages } from '../messages/assistant/messages'
import { userMessageMessages } from '../messages/user/messages'
import { baseChatMessages } from './messages'

/** Asks for confirmation if regenerating a reply would delete later messages for good. */
export async function confirmRegeneration(
  sessionId: string,
  id: string,
  { formatMessage }: IntlShape,
) {
  const snapshot = chatStoreReader.getSnapshot(sessionId)
  // While the agent is working, the edit is refused later with a message of its own.
  if (!snapshot || !allowsRewriting(snapshot)) return true
  if (snapshot.messages.findLast(isPrompt)?.id === id) return true
  const { response } = await hostBridge.showMessageBox({
    type: 'warning',
    buttons: [
      formatMessage(userMessageMessages.cancel),
      formatMessage(qemMessageMessages.regenerate),
    ],
    defaultId: 0,
    title: formatMessage(qemMessageMessages.regenerate),
    message: formatMessage(baseChatMessages.regenerateDeletesLater),
  })
  return response === 1
}

import type { IntlShape, MessageDescriptor } from 'react-intl'
import { isPrompt } from '../../core/chat/messageRoles'
import { chatStoreReader } from '../../core/chat/store'
import { allowsRewriting } from '../../core/session/updateMessage'
import { userMessageMessages } from '../messages/user/messages'
import { baseChatMessages } from './messages'

/**
 * Asks for confirmation if a new reply to a message would delete later messages for good. `button` is
 * the label of the button that the user has pressed.
 */
export async function confirmRegeneration(
  sessionId: string,
  id: string,
  button: MessageDescriptor,
  { formatMessage }: IntlShape,
) {
  const snapshot = chatStoreReader.getSnapshot(sessionId)
  // While the agent is working, the edit is refused later with a message of its own.
  if (!snapshot || !allowsRewriting(snapshot)) return true
  if (snapshot.messages.findLast(isPrompt)?.id === id) return true
  const { response } = await hostBridge.showMessageBox({
    type: 'warning',
    buttons: [formatMessage(userMessageMessages.cancel), formatMessage(button)],
    defaultId: 0,
    title: formatMessage(button),
    message: formatMessage(baseChatMessages.regenerateDeletesLater),
  })
  return response === 1
}

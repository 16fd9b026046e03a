import { useCallback } from 'react'
import { useIntl } from 'react-intl'
import { getUserFacingErrorText } from '../../core/errors'
import { startChatSession } from '../../core/session/startChat'
import type { AskAgent } from '../../ui/toasts/askAgent'
import { toastsMessages } from '../../ui/toasts/messages'
import { showErrorToast } from '../../ui/toasts/showToast'
import { leaveScreen } from '../../ui/useUnsavedQuestion'
import { getNewChatWorkingDir } from './newChatWorkingDir'
import { type SetView, useNavigation } from './viewNavigator'

/**
 * Returns a function that starts a chat with a question, for the "ask the agent" button of toasts.
 */
export function useAskAgent(): AskAgent {
  const { formatMessage } = useIntl()
  const setView = useNavigation()
  return useCallback(
    async (prompt) => {
      // A toast can be clicked while a dialog with unsaved text is open.
      const showChat: SetView = (...chat) => leaveScreen(() => setView(...chat))
      try {
        await startChatSession(prompt, showChat, await getNewChatWorkingDir())
      } catch (error) {
        console.error('Failed to start chat from toast:', error)
        const title = formatMessage(toastsMessages.startChatErrorTitle)
        showErrorToast({ title, msg: getUserFacingErrorText(error) })
      }
    },
    [setView, formatMessage],
  )
}

import { useCallback } from 'react'
import { useIntl } from 'react-intl'
import { getUserFacingErrorText } from '../../core/errors'
import { startChatSession } from '../../core/session/startChat'
import type { AskAgent } from '../../ui/toasts/askAgent'
import { toastsMessages } from '../../ui/toasts/messages'
import { showErrorToast } from '../../ui/toasts/showToast'
import { getNewChatWorkingDir } from './newChatWorkingDir'
import { useNavigation } from './viewNavigator'

/** Opens a chat on a toast's question. The window's toasts are given it where they are mounted. */
export function useAskAgent(): AskAgent {
  const { formatMessage } = useIntl()
  const setView = useNavigation()
  return useCallback(
    async (prompt) => {
      try {
        await startChatSession(prompt, setView, await getNewChatWorkingDir())
      } catch (error) {
        console.error('Failed to start chat from toast:', error)
        const title = formatMessage(toastsMessages.startChatErrorTitle)
        showErrorToast({ title, msg: getUserFacingErrorText(error) })
      }
    },
    [setView, formatMessage],
  )
}

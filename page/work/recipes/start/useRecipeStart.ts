import { useState } from 'react'
import { useIntl } from 'react-intl'
import {
  getErrorMessage,
  isRecipeDeclinedError,
  isRecipeParamsCancelledError,
} from '../../../core/errors'
import { useIsShown } from '../../../core/hooks/useIsShown'
import { createRecipeSession, openChat } from '../../../core/session/startChat'
import { getNewChatWorkingDir } from '../../../shell/navigation/newChatWorkingDir'
import { useNavigation } from '../../../shell/navigation/viewNavigator'
import { showErrorToast } from '../../../ui/toasts/showToast'
import { recipesViewMessages as messages } from '../library/messages'

/** Starts a chat with a recipe, after asking for trust and parameters where needed. */
export function useRecipeStart() {
  const { formatMessage } = useIntl()
  const setView = useNavigation()
  /** Id of the recipe whose chat is being created. */
  const [startingId, setStartingId] = useState<string>()
  const isShown = useIsShown()

  async function start(recipeId: string) {
    if (startingId) return
    setStartingId(recipeId)
    try {
      const create = async () => createRecipeSession(await getNewChatWorkingDir(), { recipeId })
      const { id } = await openChat(create)
      // A user who has left the page stays there and finds the chat in the sidebar.
      if (isShown.current) setView('pair', { disableAnimation: true, resumeSessionId: id })
    } catch (error) {
      if (isRecipeDeclinedError(error)) return
      if (isRecipeParamsCancelledError(error)) {
        // The form's button for this says that it starts a chat without the recipe.
        if (isShown.current) setView('chat')
        return
      }
      console.error('Failed to load recipe:', error)
      showErrorToast({
        title: formatMessage(messages.errorLoadingRecipes),
        msg: getErrorMessage(error, 'Failed to load recipe'),
      })
    } finally {
      setStartingId(undefined)
    }
  }

  return { startingId, start }
}

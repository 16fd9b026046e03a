import { useEffect, useRef, useState } from 'react'
import { useIntl } from 'react-intl'
import { AppEvents, dispatchAppEvent } from '../../../core/chat/events'
import {
  getErrorMessage,
  isRecipeDeclinedError,
  isRecipeParamsCancelledError,
} from '../../../core/errors'
import { createRecipeSession } from '../../../core/session/startChat'
import { getNewChatWorkingDir } from '../../../shell/navigation/newChatWorkingDir'
import { useNavigation } from '../../../shell/navigation/viewNavigator'
import { showErrorToast } from '../../../ui/toasts/showToast'
import { recipesViewMessages as messages } from './messages'

/** Begins a chat with a recipe in this window, once the user trusts it and has given its values. */
export function useRecipeStart() {
  const { formatMessage } = useIntl()
  const setView = useNavigation()
  /** The recipe that is about to start. */
  const [startingId, setStartingId] = useState<string>()
  const isShown = useRef(false)
  useEffect(() => {
    isShown.current = true
    return () => {
      isShown.current = false
    }
  }, [])

  async function start(recipeId: string) {
    if (startingId) return
    setStartingId(recipeId)
    try {
      const session = await createRecipeSession(await getNewChatWorkingDir(), { recipeId })
      dispatchAppEvent(AppEvents.SESSION_CREATED, { session })
      // Whoever has gone on to another screen finds the chat in the sidebar.
      if (!isShown.current) return
      const prompt = session.recipe?.prompt
      setView('pair', {
        disableAnimation: true,
        resumeSessionId: session.id,
        initialMessage: prompt ? { msg: prompt, images: [] } : undefined,
      })
    } catch (error) {
      if (isRecipeDeclinedError(error) || isRecipeParamsCancelledError(error)) {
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

import { useEffect, useState } from 'react'
import { useIntl } from 'react-intl'
import { AppEvents, dispatchAppEvent } from '../../core/chat/events'
import { useConfig } from '../../core/config/ConfigProvider'
import { getUserFacingErrorText } from '../../core/errors'
import { createRecipeSession } from '../../core/session/startChat'
import { createStore, useStore } from '../../core/store'
import {
  getDefaultWorkingDir,
  getNewChatWorkingDir,
} from '../../shell/navigation/newChatWorkingDir'
import { useNavigation, type ViewOptions } from '../../shell/navigation/viewNavigator'
import { toastsMessages } from '../../ui/toasts/messages'
import { showErrorToast } from '../../ui/toasts/showToast'
import {
  type NextChatExtensionDraft,
  selectDraftExtensions,
} from '../composer/extensions/nextChatExtensions'

/** It goes on while the user looks at another screen, and must not begin anew when they return. */
const creation = createStore({ isRunning: false })

/** A new window's address ends in a bare question mark. */
const isHomeShown = () => ['', '#/'].includes(window.location.hash.replace(/\?.*/, ''))

/** The chat that the home screen is about to open, with what the user has chosen for it. */
export function useNewChat() {
  const { formatMessage } = useIntl()
  const { getExtensions } = useConfig()
  const setView = useNavigation()
  const { isRunning: isCreating } = useStore(creation)
  const [usualDir, setUsualDir] = useState(getDefaultWorkingDir)
  const [chosenDir, setChosenDir] = useState<string>()
  const [extensionDraft, setExtensionDraft] = useState<NextChatExtensionDraft>()
  useEffect(() => {
    void getNewChatWorkingDir().then(setUsualDir)
  }, [])

  async function createSession() {
    creation.set({ isRunning: true })
    try {
      const extensionsList = await getExtensions()
      const extensions = extensionDraft
        ? { extensionConfigs: selectDraftExtensions(extensionsList, extensionDraft) }
        : { allExtensions: extensionsList }
      return await createRecipeSession(chosenDir ?? (await getNewChatWorkingDir()), extensions)
    } catch (error) {
      console.error('Failed to create session:', error)
      const title = formatMessage(toastsMessages.startChatErrorTitle)
      showErrorToast({ title, msg: getUserFacingErrorText(error) })
    } finally {
      creation.set({ isRunning: false })
    }
  }

  /** False when there is no new chat, because it failed or another one is just being created. */
  async function open(
    options: Pick<ViewOptions, 'initialMessage' | 'startLiveVoice'>,
  ): Promise<boolean> {
    if (creation.get().isRunning) return false
    const session = await createSession()
    if (!session) return false
    const { id: sessionId } = session
    const { initialMessage } = options
    dispatchAppEvent(AppEvents.SESSION_CREATED)
    dispatchAppEvent(AppEvents.ADD_ACTIVE_SESSION, { sessionId, initialMessage })
    setExtensionDraft(undefined)
    // Whoever has gone elsewhere meanwhile finds the chat in the sidebar.
    if (isHomeShown())
      setView('pair', { ...options, disableAnimation: true, resumeSessionId: sessionId })
    return true
  }

  return {
    isCreating,
    open,
    workingDir: chosenDir ?? usualDir,
    setWorkingDir: setChosenDir,
    extensionDraft,
    setExtensionDraft,
  }
}

import { useEffect, useState } from 'react'
import { useIntl } from 'react-intl'
import { useConfig } from '../../core/config/ConfigProvider'
import { getUserFacingErrorText } from '../../core/errors'
import { createRecipeSession, openChat } from '../../core/session/startChat'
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
import { isHomeWanted, untilHomeIsLeft } from './homeScreen'

/** It goes on while the user looks at another screen, and must not begin anew when they return. */
const creation = createStore({ isRunning: false })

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
    const extensionsList = await getExtensions()
    const extensions = extensionDraft
      ? { extensionConfigs: selectDraftExtensions(extensionsList, extensionDraft) }
      : { allExtensions: extensionsList }
    return createRecipeSession(chosenDir ?? (await getNewChatWorkingDir()), extensions)
  }

  /** Tells which; none when it failed or another one is just being created. */
  async function open({
    initialMessage,
    ...options
  }: Pick<ViewOptions, 'initialMessage' | 'startLiveVoice'>): Promise<string | undefined> {
    if (creation.get().isRunning) return undefined
    creation.set({ isRunning: true })
    try {
      const { id } = await openChat(createSession, { initialMessage })
      setExtensionDraft(undefined)
      // Whoever has gone elsewhere meanwhile finds the chat in the sidebar.
      if (isHomeWanted())
        setView('pair', { ...options, disableAnimation: true, resumeSessionId: id })
      await untilHomeIsLeft()
      return id
    } catch (error) {
      console.error('Failed to create session:', error)
      const title = formatMessage(toastsMessages.startChatErrorTitle)
      showErrorToast({ title, msg: getUserFacingErrorText(error) })
      return undefined
    } finally {
      creation.set({ isRunning: false })
    }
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

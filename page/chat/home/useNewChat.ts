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

interface NewChat {
  /** The chat is being created, also while the user looks at another screen. */
  isCreating: boolean
  /** Chosen by the user. Without it the chat works in the usual folder. */
  workingDir?: string
  /** Chosen by the user. Without it the chat has the usual extensions. */
  extensionDraft?: NextChatExtensionDraft
}

/** Like the text that the user has written for the chat, all this outlives the home screen. */
const newChat = createStore<NewChat>({ isCreating: false })

/** The chat that the home screen is about to open, with what the user has chosen for it. */
export function useNewChat() {
  const { formatMessage } = useIntl()
  const { getExtensions } = useConfig()
  const setView = useNavigation()
  const { isCreating, workingDir, extensionDraft } = useStore(newChat)
  const [usualDir, setUsualDir] = useState(getDefaultWorkingDir)
  useEffect(() => {
    void getNewChatWorkingDir().then(setUsualDir)
  }, [])

  async function createSession() {
    const extensionsList = await getExtensions()
    const extensions = extensionDraft
      ? { extensionConfigs: selectDraftExtensions(extensionsList, extensionDraft) }
      : { allExtensions: extensionsList }
    return createRecipeSession(workingDir ?? (await getNewChatWorkingDir()), extensions)
  }

  /** Tells which; none when it failed or another one is just being created. */
  async function open({
    initialMessage,
    ...options
  }: Pick<ViewOptions, 'initialMessage' | 'startLiveVoice'>): Promise<string | undefined> {
    if (newChat.get().isCreating) return undefined
    newChat.set({ isCreating: true })
    try {
      const { id } = await openChat(createSession, { initialMessage })
      // Whoever has gone elsewhere meanwhile finds the chat in the sidebar.
      if (isHomeWanted())
        setView('pair', { ...options, disableAnimation: true, resumeSessionId: id })
      await untilHomeIsLeft()
      newChat.set({ workingDir: undefined, extensionDraft: undefined })
      return id
    } catch (error) {
      console.error('Failed to create session:', error)
      const title = formatMessage(toastsMessages.startChatErrorTitle)
      showErrorToast({ title, msg: getUserFacingErrorText(error) })
      return undefined
    } finally {
      newChat.set({ isCreating: false })
    }
  }

  return {
    isCreating,
    open,
    workingDir: workingDir ?? usualDir,
    setWorkingDir: (workingDir: string) => newChat.set({ workingDir }),
    extensionDraft,
    setExtensionDraft: (extensionDraft?: NextChatExtensionDraft) => newChat.set({ extensionDraft }),
  }
}

import { useEffect, useState } from 'react'
import { useIntl } from 'react-intl'
import { useConfig } from '../../core/config/ConfigProvider'
import { getUserFacingErrorText } from '../../core/errors'
import { toSessionExtensions } from '../../core/session/chosenExtensions'
import { createSession } from '../../core/session/createSession'
import { openChat } from '../../core/session/startChat'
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
import { isHomeWanted, untilHomeIsLeft } from './untilHomeIsLeft'

interface NewChat {
  /** Whether the chat is being created, even if the user has switched to another screen. */
  isCreating: boolean
  /** Folder chosen by the user. Undefined for the default folder. */
  workingDir?: string
  /** Extensions chosen by the user. Undefined for the default ones. */
  extensionDraft?: NextChatExtensionDraft
}

/** Settings of the next chat. They survive a visit to another screen. */
const newChat = createStore<NewChat>({ isCreating: false })

/** State and actions for the chat that the home screen creates next. */
export function useNewChat() {
  const { formatMessage } = useIntl()
  const { getExtensions } = useConfig()
  const setView = useNavigation()
  const { isCreating, workingDir, extensionDraft } = useStore(newChat)
  const [usualDir, setUsualDir] = useState(getDefaultWorkingDir)
  useEffect(() => {
    void getNewChatWorkingDir().then(setUsualDir)
  }, [])

  async function createWithExtensions() {
    // Reloaded, since another window may have switched an extension off.
    const extensionsList = await getExtensions(true)
    const extensions = extensionDraft
      ? { extensionConfigs: selectDraftExtensions(extensionsList, extensionDraft) }
      : { allExtensions: extensionsList }
    return createSession(
      workingDir ?? (await getNewChatWorkingDir()),
      await toSessionExtensions(extensions),
    )
  }

  /** Creates a chat and returns its id. Undefined if that fails or another one is being created. */
  async function open({
    initialMessage,
    ...options
  }: Pick<ViewOptions, 'initialMessage' | 'startLiveVoice'>): Promise<string | undefined> {
    if (newChat.get().isCreating) return undefined
    newChat.set({ isCreating: true })
    try {
      const { id } = await openChat(createWithExtensions, { initialMessage })
      // If the user has switched to another screen meanwhile, the chat only appears in the sidebar.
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

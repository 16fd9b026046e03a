import { useEffect, useRef } from 'react'
import type { ChatSubmission } from '../../core/chat/chatSubmission'
import { ChatState } from '../../core/chat/messages'
import { useNavigation } from '../../shell/navigation/viewNavigator'
import { ChatInput } from '../composer/ChatInput'
import { ComposerFrame } from '../composer/ComposerFrame'
import { LoadingIndicator } from '../status/LoadingIndicator'
import type { LiveVoice } from '../voice/live/liveVoice'
import { Greeting } from './Greeting'
import { useDrawnHome } from './homeScreen'
import { OnboardingCard } from './onboarding/OnboardingCard'
import { reclaimFirstMessages } from './reclaimFirstMessages'
import { useNewChat } from './useNewChat'
import { useNewChatVoice } from './useNewChatVoice'

interface Props {
  liveVoice?: LiveVoice
}

/** What a window shows before a chat is open. The first message opens one. */
export function HubHome({ liveVoice }: Props) {
  const setView = useNavigation()
  const inputRef = useRef<HTMLTextAreaElement>(null)
  const newChat = useNewChat()
  const voice = useNewChatVoice(liveVoice, newChat)
  const chatState = newChat.isCreating ? ChatState.LoadingConversation : ChatState.Idle
  const openChat = (initialMessage: ChatSubmission) => newChat.open({ initialMessage })
  const focusComposer = () => inputRef.current?.focus()

  useDrawnHome()
  useEffect(() => void reclaimFirstMessages(), [])
  useEffect(() => {
    // By then a menu that led here has given its focus back.
    const frame = requestAnimationFrame(() => inputRef.current?.focus())
    return () => cancelAnimationFrame(frame)
  }, [])

  return (
    <div className="relative h-full">
      <div className="mx-auto flex h-full max-w-3xl flex-col px-6 pb-6">
        {/* The composer grows downwards first, and only then over what stands above it. */}
        <div className="flex min-h-0 flex-col justify-end overflow-hidden">
          <div className="flex min-h-[54vh] shrink-0 flex-col justify-between gap-8 pt-14 pb-8">
            <OnboardingCard onStart={focusComposer} />
            <Greeting />
          </div>
        </div>
        <ComposerFrame>
          <ChatInput
            sessionId={null}
            inputRef={inputRef}
            chatState={chatState}
            openChat={openChat}
            setView={setView}
            workingDir={newChat.workingDir}
            onWorkingDirChange={async (dir) => newChat.setWorkingDir(dir)}
            nextChatExtensionDraft={newChat.extensionDraft}
            onNextChatExtensionDraftChange={newChat.setExtensionDraft}
            liveVoice={voice}
          />
        </ComposerFrame>
      </div>
      {newChat.isCreating && (
        // Most chats are there before anybody could read it.
        <div className="absolute bottom-4 left-6 animate-[fade-in_300ms_ease-out_600ms_both]">
          <LoadingIndicator chatState={chatState} />
        </div>
      )}
    </div>
  )
}

import { useEffect, useEffectEvent, useRef } from 'react'
import { useNavigationType } from 'react-router'
import { ChatState } from '../../core/chat/chatMessage'
import type { ChatSubmission } from '../../core/chat/chatSubmission'
import { focusUnasked } from '../../core/unaskedFocus'
import { useNavigation } from '../../shell/navigation/viewNavigator'
import { ChatInput } from '../composer/ChatInput'
import { ComposerFrame } from '../composer/ComposerFrame'
import { LoadingIndicator } from '../status/LoadingIndicator'
import type { LiveVoice } from '../voice/live/liveVoiceTypes'
import { Greeting } from './Greeting'
import { reclaimFirstMessages } from './reclaimFirstMessages'
import { OnboardingCard } from './setupChecklist/OnboardingCard'
import { useDrawnHome } from './untilHomeIsLeft'
import { useNewChat } from './useNewChat'
import { useNewChatVoice } from './useNewChatVoice'

interface Props {
  liveVoice?: LiveVoice
}

/** Home screen with a composer. Its first message creates a chat. */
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
  // The user opens this screen to write, except when it replaces a chat that couldn't be created.
  const isAsked = useNavigationType() !== 'REPLACE'
  const takeFocus = useEffectEvent(() => {
    if (isAsked) inputRef.current?.focus({ preventScroll: true })
    else focusUnasked(inputRef.current, null)
  })
  useEffect(() => {
    // Waits a frame, because a closing menu first returns the focus to its button.
    const frame = requestAnimationFrame(takeFocus)
    return () => cancelAnimationFrame(frame)
  }, [])

  return (
    <div className="relative h-full">
      <div className="mx-auto flex h-full max-w-3xl flex-col px-6 pb-6">
        {/* When the composer grows, it first uses the space below and then covers the greeting. */}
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
        // Appears with a delay, since most chats are created faster.
        <div className="absolute bottom-4 left-6 animate-[fade-in_300ms_ease-out_600ms_both]">
          <LoadingIndicator chatState={chatState} />
        </div>
      )}
    </div>
  )
}

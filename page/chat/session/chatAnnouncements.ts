import { useEffect, useEffectEvent } from 'react'
import { AppEvents, dispatchAppEvent, type StreamState } from '../../core/chat/events'
import { ChatState, isAgentWorking } from '../../core/chat/messages'
import { chatStoreReader } from '../../core/chat/store'
import { useSessionPart } from '../../core/chat/useSessionPart'
import type { SessionRecord } from '../../core/session/sessionRecord'
import { type ChatRecord, noChat } from '../../shell/chat/ChatProvider'

function toStreamState(chatState: ChatState, loadError?: string): StreamState {
  if (chatState === ChatState.LoadingConversation) return 'loading'
  if (isAgentWorking(chatState)) return 'streaming'
  return loadError ? 'error' : 'idle'
}

/** Tells the lists of the window how the session is getting on. */
export function useStatusBroadcast(sessionId: string, chatState: ChatState, loadError?: string) {
  const messageCount = useSessionPart(sessionId, (snapshot) => snapshot?.messages.length ?? 0)
  const streamState = toStreamState(chatState, loadError)
  useEffect(() => {
    dispatchAppEvent(AppEvents.SESSION_STATUS_UPDATE, { sessionId, streamState, messageCount })
  }, [sessionId, streamState, messageCount])
}

/** Makes the session the one that the window counts as its chat, for as long as it is on screen. */
export function useShownChat(
  session: SessionRecord | undefined,
  isActive: boolean,
  setChat: (chat: ChatRecord) => void,
) {
  const publish = useEffectEvent(({ id: sessionId, name, recipe }: SessionRecord) => {
    const messages = chatStoreReader.getSnapshot(sessionId)?.messages ?? []
    setChat({ sessionId, name: name || noChat.name, messages, recipe: recipe ?? null })
  })
  useEffect(() => {
    if (isActive && session) publish(session)
  }, [isActive, session?.id, session?.name])
}

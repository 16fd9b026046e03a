/*
 * Connects the chat input of one session to that session's state. It takes what `useChat` returned
 * to its parent, adds values of its own and hands them down as props. The message list comes from
 * the store only while the chat is idle, and the latest inference is derived from that list, so
 * neither follows a reply as it streams in. Earlier prompts are read from the store when the input
 * asks for them.
 */
import { type RefObject, useMemo, useRef } from 'react'
import { type ChatMessage, ChatState, joinMessageText } from '../../core/chat/chatMessage'
import { emptySnapshot } from '../../core/chat/snapshot'
import { chatStoreReader } from '../../core/chat/store'
import { useSessionPart } from '../../core/chat/useSessionPart'
import { useFrozen } from '../../core/hooks/useFrozen'
import { updateSessionWorkingDir } from '../../core/session/sessionOperations'
import { useNavigation } from '../../shell/navigation/viewNavigator'
import type { ScrollAreaHandle } from '../../ui/ScrollArea'
import { isFromHuman } from '../background/sinceLastHuman'
import { ChatInput } from '../composer/ChatInput'
import { useComposerFocus } from '../composer/textBox/useComposerFocus'
import type { LiveVoice } from '../voice/live/liveVoiceTypes'
import { useLiveVoiceControls } from '../voice/live/useLiveVoiceControls'
import type { useChat } from './useChat'
import { usePageKeys } from './usePageKeys'

/**
 * One shared array, because a literal `[]` in the component would be a new object on each render
 * and make the `useMemo` on `messages` run again.
 */
const noMessages: readonly ChatMessage[] = []

function listPrompts(sessionId: string): string[] {
  const { messages } = chatStoreReader.getSnapshot(sessionId) ?? emptySnapshot
  // `filter` has already made a new array, so `reverse` leaves the store's own list alone. Texts
  // 'a', '' and 'b' come out as ['b', 'a'], newest first and without the empty one.
  return messages.filter(isFromHuman).map(joinMessageText).filter(Boolean).reverse()
}

/**
 * Searches from the end and passes over replies that are hidden or carry no inference, so such a
 * reply doesn't hide an earlier one that has it. Undefined if there is none.
 */
const findLatestInference = (messages: readonly ChatMessage[]) =>
  messages.findLast(
    ({ role, metadata }) => role === 'assistant' && metadata.userVisible && metadata.inference,
  )?.metadata.inference

interface Props {
  sessionId: string
  chat: ReturnType<typeof useChat>
  isActive: boolean
  isReconnecting: boolean
  /** The conversation above the composer. */
  scrollArea: RefObject<ScrollAreaHandle | null>
  /** Called when a message was sent. */
  onSent: () => void
  onStop: () => void
  initialText: string
  quote?: string
  onQuoteTaken: () => void
  liveVoice?: LiveVoice
}

/** Composer of a session, connected to the session's state. */
export function SessionComposer(props: Props) {
  const { sessionId, chat, isActive, isReconnecting } = props
  // A token total of 0 in `tokenState` counts as absent below, where `||` falls back to the usage
  // stored with the session.
  const { session, chatState, hasActiveRun, tokenState } = chat
  const setView = useNavigation()
  const inputRef = useRef<HTMLTextAreaElement>(null)
  // Selects undefined in any state but idle, so the selected value stays the same while messages
  // grow during a turn.
  const resting = useSessionPart(sessionId, (snapshot) =>
    snapshot?.chatState === ChatState.Idle ? snapshot.messages : undefined,
  )
  const messages = useFrozen(resting ?? noMessages, !resting)
  const latestInference = useMemo(() => findLatestInference(messages), [messages])
  useComposerFocus(inputRef, { sessionId, chatState, isStopping: chat.isStopping, isActive })
  usePageKeys(inputRef, props.scrollArea)
  const liveVoice = useLiveVoiceControls(
    { sessionId, isActive, isLoaded: !!session, isReconnecting, isBusy: chat.isBusy },
    props.liveVoice,
  )

  async function changeWorkingDir(workingDir: string) {
    if (!session) throw new Error('Cannot update working directory before ACP session is loaded')
    // Comes before the local change: if the update fails, the session shown here keeps its old
    // directory.
    await updateSessionWorkingDir(sessionId, workingDir)
    // Builds on the current session, not on the `session` of this render, which may be out of date
    // after the wait.
    chat.updateSession((current) => ({ ...current, working_dir: workingDir }))
  }

  return (
    <ChatInput
      inputRef={inputRef}
      sessionId={sessionId}
      isVisible={isActive}
      onSent={props.onSent}
      chatState={chatState}
      hasActiveRun={hasActiveRun}
      onStop={props.onStop}
      queueProcessingBlocked={chat.isStopping || isReconnecting}
      listPrompts={() => listPrompts(sessionId)}
      initialText={props.initialText}
      setView={setView}
      totalTokens={tokenState?.totalTokens || session?.usage?.total_tokens}
      contextLimit={tokenState?.contextLimit}
      messages={messages}
      sessionModel={session?.model_config?.model_name}
      sessionProvider={session?.provider_name}
      sessionLoaded={!!session}
      workingDir={session?.working_dir}
      onWorkingDirChange={changeWorkingDir}
      latestInference={latestInference}
      liveVoice={liveVoice}
      appendQuote={props.quote}
      onAppendQuoteConsumed={props.onQuoteTaken}
    />
  )
}

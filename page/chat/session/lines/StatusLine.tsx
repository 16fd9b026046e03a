import { useMemo } from 'react'
import { useIntl } from 'react-intl'
import { type ChatMessage, ChatState } from '../../../core/chat/chatMessage'
import { hasOpenCompaction, isManualCompactionPending } from '../../../core/chat/compactionTracker'
import { getTurnStart } from '../../../core/chat/turnStart'
import { getTurnStatus } from '../../../core/chat/turnStatus'
import { useSessionPart } from '../../../core/chat/useSessionPart'
import { chatInputMessages } from '../../composer/messages'
import { LoadingIndicator } from '../../status/LoadingIndicator'
import { baseChatMessages as messages } from '../messages'
import { NoteLine } from './NoteLine'

interface Props {
  sessionId: string
  chatState: ChatState
  /** Messages from `useSessionStructure`, which may lack the latest streamed text. */
  structure: readonly ChatMessage[]
  /** Short description of what the agent is doing. */
  activity?: string
}

/** State of the conversation. The fixed height keeps the page still at the end of a turn. */
export function StatusLine({ sessionId, chatState, structure, activity }: Props) {
  const { formatMessage } = useIntl()
  const hasBegun = useMemo(() => hasOpenCompaction(structure), [structure])
  // The end of a compaction is recognised by text, which `structure` may lack.
  const isOpen = useSessionPart(
    sessionId,
    (snapshot) => hasBegun && hasOpenCompaction(snapshot?.messages ?? structure),
  )
  // If the turn fails or is stopped, the compaction has no end in the messages. Therefore it is
  // shown only during a turn.
  const isCompacting =
    chatState === ChatState.Compacting || isManualCompactionPending(sessionId) || isOpen
  const status = useSessionPart(sessionId, getTurnStatus)
  // Another window's turn blocks messages too, so it is shown like this window's own.
  const shownState = status === 'elsewhere' ? ChatState.Streaming : chatState
  return (
    // Screen readers tell only what changes inside a region that was there before.
    <div role="status" className="flex min-h-7 items-center">
      {status === 'stopping' && (
        // Appears with a delay, since most agents stop faster.
        <div className="animate-[fade-in_300ms_ease-out_1s_both]">
          <NoteLine>{formatMessage(chatInputMessages.waitingForCancellation)}</NoteLine>
        </div>
      )}
      {isCompacting && chatState !== ChatState.Idle ? (
        <NoteLine data-testid="manual-compact-pending">
          {formatMessage(messages.compactRunning)}
        </NoteLine>
      ) : (
        shownState !== ChatState.Idle && (
          <LoadingIndicator
            chatState={shownState}
            // A tool that waits for permission isn't working.
            message={chatState === ChatState.WaitingForUserInput ? undefined : activity}
            start={getTurnStart(sessionId)}
          />
        )
      )}
    </div>
  )
}

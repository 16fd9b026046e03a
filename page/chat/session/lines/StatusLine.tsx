import { useMemo } from 'react'
import { useIntl } from 'react-intl'
import { hasOpenCompaction, isManualCompactionPending } from '../../../core/chat/compactionTracker'
import { type ChatMessage, ChatState } from '../../../core/chat/messages'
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
  /** The conversation without the latest streamed words. */
  structure: readonly ChatMessage[]
  /** What the agent is doing, in a few words. */
  activity?: string
}

/** What goes on in the conversation. Its place is kept free, so that nothing moves at a turn's end. */
export function StatusLine({ sessionId, chatState, structure, activity }: Props) {
  const { formatMessage } = useIntl()
  const hasBegun = useMemo(() => hasOpenCompaction(structure), [structure])
  // Its end is told in words.
  const isOpen = useSessionPart(
    sessionId,
    (snapshot) => hasBegun && hasOpenCompaction(snapshot?.messages ?? structure),
  )
  // Nothing tells of its end when the turn fails or is stopped, so it shows only under a turn.
  const isCompacting =
    chatState === ChatState.Compacting || isManualCompactionPending(sessionId) || isOpen
  const status = useSessionPart(sessionId, getTurnStatus)
  // Nothing of this window's own runs, but a message has to wait all the same.
  const shownState = status === 'elsewhere' ? ChatState.Streaming : chatState
  return (
    <div className="flex min-h-7 items-center">
      {status === 'stopping' && (
        // Most agents stop before anybody could read it.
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
            // A tool that waits for the user's permission is not at work.
            message={chatState === ChatState.WaitingForUserInput ? undefined : activity}
            start={getTurnStart(sessionId)}
          />
        )
      )}
    </div>
  )
}

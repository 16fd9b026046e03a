import { type ReactNode, useMemo } from 'react'
import { useIntl } from 'react-intl'
import { type ChatMessage, ChatState } from '../../../core/chat/chatMessage'
import { cutOffTurns } from '../../../core/chat/cutOffTurns'
import { findResendableMessageId } from '../../../core/chat/failureKinds'
import { beginsTurn } from '../../../core/chat/messageRoles'
import type { SessionNotification } from '../../../core/chat/snapshot'
import { getTurnStatus } from '../../../core/chat/turnStatus'
import { useSessionPart } from '../../../core/chat/useSessionPart'
import { useStore } from '../../../core/store'
import { isStopped } from '../../background/unasked/stoppedSessions'
import type { ConversationActions } from '../conversationActions'
import { MessageRow } from './MessageRow'
import { useStructure } from './messageStructure'
import { describeModelChange } from './modelChange'
import { findRegenerateTargets } from './regenerateTargets'
import { useRowKeys } from './useRowKeys'
import { useRowStates } from './useRowStates'

export interface ShownConversation {
  /** All messages, including those hidden from the user. */
  messages: readonly ChatMessage[]
  sessionId: string
  isUserMessage: (message: ChatMessage) => boolean
  /** Notifications by tool call id. */
  toolCallNotifications: ReadonlyMap<string, readonly SessionNotification[]>
  /** Whether a turn is running. */
  isStreamingMessage: boolean
  actions: ConversationActions
}

const showsNothing = ({ metadata, content }: ChatMessage) =>
  !metadata.userVisible || content.every(({ type }) => type === 'toolResponse')

function useUndeliveredId(sessionId: string, messages: readonly ChatMessage[]) {
  const submitError = useSessionPart(sessionId, (snapshot) => snapshot?.submitError)
  const isIdle = useSessionPart(sessionId, (snapshot) => snapshot?.chatState === ChatState.Idle)
  return findResendableMessageId(messages, submitError, isIdle)
}

/**
 * Whether to explain it if the last turn has no reply, as if the model had failed. A stopped turn needs
 * no reply, and a cut-off one is resumed.
 */
function useExplainsSilence(sessionId: string, isTurnRunning: boolean): boolean {
  const isCutOff = useStore(cutOffTurns)[sessionId] !== undefined
  return useSessionPart(sessionId, () => !isTurnRunning && !isCutOff && !isStopped(sessionId))
}

/**
 * Returns a function that renders the message at an index. Rows that a streamed chunk doesn't
 * change are returned as identical elements, which React skips.
 */
export function useMessageRows(conversation: ShownConversation): (index: number) => ReactNode {
  const { messages, sessionId, isUserMessage, toolCallNotifications } = conversation
  const { isStreamingMessage, actions } = conversation
  const intl = useIntl()
  const structure = useStructure(messages)
  const states = useRowStates(structure)
  const keys = useRowKeys(structure)
  const undeliveredId = useUndeliveredId(sessionId, structure)
  // The conversation may have been loaded in the middle of another window's turn, whose unfinished
  // tool calls would otherwise be shown as cancelled.
  const isTurnElsewhere = useSessionPart(
    sessionId,
    (snapshot) => getTurnStatus(snapshot) === 'elsewhere',
  )
  const isTurnRunning = isStreamingMessage || isTurnElsewhere
  const explainsSilence = useExplainsSilence(sessionId, isTurnRunning)

  const rows = useMemo(() => {
    const regenerateTargets = findRegenerateTargets(structure)
    const turnStart = structure.findLastIndex(beginsTurn)

    function isAfterReply(index: number): boolean {
      for (let previous = index - 1; previous >= 0; previous -= 1) {
        const message = structure[previous]
        if (message && !showsNothing(message))
          return message.role === 'assistant' && !states[previous]?.isInToolCallChain
      }
      return false
    }

    function render(message: ChatMessage, index: number): ReactNode {
      const state = states[index]
      if (!message.metadata.userVisible || !state) return null
      const { toolStates, previousResolvedModel } = state
      const isUser = isUserMessage(message)
      const isLast = index === structure.length - 1
      return (
        <MessageRow
          key={keys[index]}
          message={message}
          index={index}
          sessionId={sessionId}
          isUser={isUser}
          isAfterReply={isUser && isAfterReply(index)}
          isStreaming={isStreamingMessage && isLast && !isUser}
          isTurnRunning={isTurnRunning && index > turnStart && toolStates.length > 0}
          explainsSilence={explainsSilence && isLast}
          rowContext={state}
          toolNotifications={toolStates.map((call) => toolCallNotifications.get(call.requestId))}
          modelChangeMessage={describeModelChange(message, previousResolvedModel, intl)}
          deliveryFailed={isUser && message.id !== undefined && message.id === undeliveredId}
          regenerateTarget={regenerateTargets[index]}
          {...actions}
        />
      )
    }
    return { render, rendered: new Map<number, ReactNode>() }
  }, [
    structure,
    states,
    keys,
    undeliveredId,
    sessionId,
    isUserMessage,
    toolCallNotifications,
    isStreamingMessage,
    isTurnRunning,
    explainsSilence,
    actions,
    intl,
  ])

  return (index) => {
    const message = messages[index]
    if (!message) return null
    if (message !== structure[index]) return rows.render(message, index)
    const row = rows.rendered.get(index) ?? rows.render(message, index)
    rows.rendered.set(index, row)
    return row
  }
}

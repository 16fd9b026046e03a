import { type ReactNode, useMemo } from 'react'
import { useIntl } from 'react-intl'
import { type ChatMessage, ChatState } from '../../../core/chat/messages'
import { findResendableMessageId } from '../../../core/chat/sendErrors'
import type { SessionNotification } from '../../../core/chat/snapshot'
import { beginsTurn } from '../../../core/chat/speakers'
import { useSessionPart } from '../../../core/chat/useSessionPart'
import { getPredefinedModelAlias } from '../../../core/providers/predefinedModels'
import type { ConversationActions } from '../conversationActions'
import { MessageRow } from './MessageRow'
import { progressiveMessageListMessages as texts } from './messages'
import { findRegenerateTargets } from './regenerateTargets'
import { getResolvedModel } from './rowStates'
import { useStructure } from './structure'
import { useRowKeys } from './useRowKeys'
import { useRowStates } from './useRowStates'

export interface ShownConversation {
  /** With what the user doesn't see. */
  messages: readonly ChatMessage[]
  sessionId: string
  isUserMessage: (message: ChatMessage) => boolean
  /** By tool call. */
  toolCallNotifications: ReadonlyMap<string, readonly SessionNotification[]>
  /** A turn is running. */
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
 * Answers what draws the row of a message, given its index. Rows that a streamed chunk doesn't
 * touch are the same elements as before, which costs next to nothing in a long conversation.
 */
export function useMessageRows(conversation: ShownConversation): (index: number) => ReactNode {
  const { messages, sessionId, isUserMessage, toolCallNotifications } = conversation
  const { isStreamingMessage, actions } = conversation
  const { formatMessage } = useIntl()
  const structure = useStructure(messages)
  const states = useRowStates(structure)
  const keys = useRowKeys(structure)
  const undeliveredId = useUndeliveredId(sessionId, structure)

  const rows = useMemo(() => {
    const regenerateTargets = findRegenerateTargets(structure)
    const turnStart = structure.findLastIndex(beginsTurn)

    function tellModelChange(message: ChatMessage, previousModel: string | null) {
      const currentModel = getResolvedModel(message)
      if (!previousModel || !currentModel || previousModel === currentModel) return undefined
      return formatMessage(texts.modelChanged, {
        previousModel: getPredefinedModelAlias(previousModel),
        currentModel: getPredefinedModelAlias(currentModel),
      })
    }

    function isAfterReply(index: number): boolean {
      let previous = index - 1
      for (let message = structure[previous]; message && showsNothing(message); )
        message = structure[--previous]
      return structure[previous]?.role === 'assistant' && !states[previous]?.isInToolCallChain
    }

    function draw(message: ChatMessage, index: number): ReactNode {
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
          isTurnRunning={isStreamingMessage && index > turnStart && toolStates.length > 0}
          isLast={isLast}
          rowContext={state}
          toolNotifications={toolStates.map((call) => toolCallNotifications.get(call.requestId))}
          modelChangeMessage={tellModelChange(message, previousResolvedModel)}
          deliveryFailed={isUser && message.id !== undefined && message.id === undeliveredId}
          regenerateTarget={regenerateTargets[index]}
          {...actions}
        />
      )
    }
    return { draw, settled: new Map<number, ReactNode>() }
  }, [
    structure,
    states,
    keys,
    undeliveredId,
    sessionId,
    isUserMessage,
    toolCallNotifications,
    isStreamingMessage,
    actions,
    formatMessage,
  ])

  return (index) => {
    const message = messages[index]
    if (!message) return null
    if (message !== structure[index]) return rows.draw(message, index)
    const row = rows.settled.get(index) ?? rows.draw(message, index)
    rows.settled.set(index, row)
    return row
  }
}

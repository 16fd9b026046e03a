import type { MessageUsage } from '../../../protocol/fromBackend'
import { removeDecisionComments } from './decisionComments'
import type {
  ActionRequired,
  ImageAttachment,
  MessageContent,
  ToolConfirmation,
  ToolRequest,
  ToolResponse,
} from './messageContent'

export type * from './messageContent'

/** Activity of a session, as shown to the user. `getTurnStatus` tells whether a turn is running. */
export enum ChatState {
  Idle = 'idle',
  Thinking = 'thinking',
  Streaming = 'streaming',
  WaitingForUserInput = 'waitingForUserInput',
  /** Kept for the fixed list of states: screens know it, but nothing sets it. */
  Compacting = 'compacting',
  LoadingConversation = 'loadingConversation',
  /** Kept like `Compacting`. */
  RestartingAgent = 'restartingAgent',
}

export interface MessageMetadata {
  readonly userVisible: boolean
  /** False for notices that exist only in the window. */
  readonly agentVisible: boolean
  /** Set if the user sent this message into a running turn. */
  readonly steer?: true
  readonly outputTokenLimitReached?: true
  /** Set if the text is only a placeholder, because the output limit left no room for a reply. */
  readonly fallbackContent?: true
  readonly usage?: MessageUsage
  /** Model details from the provider, which may use another model than the requested one. */
  readonly inference?: {
    readonly resolvedModel?: string
    readonly provider?: string
    readonly requestedModel?: string
  }
}

/**
 * A message of the user or the agent. Tool results have the role `user`. Immutable: a message that
 * grows is replaced by a new object.
 */
export interface ChatMessage {
  readonly id?: string
  readonly role: 'user' | 'assistant'
  /** Unix time in seconds. */
  readonly created: number
  readonly content: readonly MessageContent[]
  readonly metadata: MessageMetadata
}

export const nowInSeconds = () => Math.floor(Date.now() / 1000)

export const shortRandomId = () => Math.random().toString(36).slice(2, 10).padEnd(8, '0')

export const getToolRequests = (message: ChatMessage): ToolRequest[] =>
  message.content.filter((item) => item.type === 'toolRequest')

export const getToolResponses = (message: ChatMessage): ToolResponse[] =>
  message.content.filter((item) => item.type === 'toolResponse')

type Action<Type extends ActionRequired['data']['actionType']> = ActionRequired & {
  data: { actionType: Type }
}

export const isToolConfirmation = (item: MessageContent): item is Action<'toolConfirmation'> =>
  item.type === 'actionRequired' && item.data.actionType === 'toolConfirmation'

export const isElicitation = (item: MessageContent): item is Action<'elicitation'> =>
  item.type === 'actionRequired' && item.data.actionType === 'elicitation'

export const findToolConfirmationRequest = (message: ChatMessage) =>
  message.content.find(isToolConfirmation)

export const findElicitationRequest = (message: ChatMessage) => message.content.find(isElicitation)

export function getToolConfirmation(message: ChatMessage): ToolConfirmation | undefined {
  const older = message.content.find((item) => item.type === 'toolConfirmationRequest')
  const found = older ?? findToolConfirmationRequest(message)?.data
  if (!found) return undefined
  const { id, toolName, prompt, offersAlways } = found
  const generation = 'generation' in found ? found.generation : undefined
  return { generation, id, toolName, arguments: found.arguments, prompt, offersAlways }
}

/** Ids of the confirmations whose tool has no result yet, anywhere in the list. */
export function getPendingToolConfirmationIds(messages: readonly ChatMessage[]): Set<string> {
  const pending = new Set<string>()
  for (const message of messages) {
    const id = getToolConfirmation(message)?.id
    if (id !== undefined) pending.add(id)
  }
  if (pending.size === 0) return pending
  for (const message of messages) for (const { id } of getToolResponses(message)) pending.delete(id)
  return pending
}

export function getThinkingText(message: ChatMessage): string | null {
  const texts = message.content.map((item) => (item.type === 'thinking' ? item.thinking : ''))
  return texts.join('') || null
}

const getTexts = (message: ChatMessage) =>
  message.content.filter((item) => item.type === 'text').map(({ text }) => text)

export const getPlainText = (message: ChatMessage) => getTexts(message).join('')

export const joinMessageText = (message: ChatMessage) => getTexts(message).join('\n').trim()

export const getImageAttachments = (message: ChatMessage): ImageAttachment[] =>
  message.content
    .filter((item) => item.type === 'image')
    .map(({ type: _type, ...attachment }) => attachment)

export const getMessageImages = (message: ChatMessage) =>
  getImageAttachments(message).map(({ data, mimeType }) => ({ data, mimeType }))

/** Markup of tool calls, which some models also write into the text. */
const toolCallSections = ['tool_calls_section', 'tool_call', 'tool_call_argument']

function removeSections(text: string, name: string): string {
  const end = `<|${name}_end|>`
  const pieces = text.split(end)
  const rest = pieces.pop()
  const kept = pieces.map((piece) => {
    const start = piece.indexOf(`<|${name}_begin|>`)
    return start < 0 ? piece + end : piece.slice(0, start)
  })
  return kept.join('') + rest
}

export function getMessageTextAndImages(message: ChatMessage) {
  const text = getPlainText(message)
  return {
    textContent:
      message.role === 'user'
        ? text
        : removeDecisionComments(toolCallSections.reduce(removeSections, text)).trim(),
    imagePaths: getMessageImages(message).map(
      ({ data, mimeType }) => `data:${mimeType};base64,${data}`,
    ),
  }
}

export function createUserMessage(text: string, images: readonly ImageAttachment[]): ChatMessage {
  const content: MessageContent[] = images.map(({ data, mimeType, _meta, annotations }) => ({
    type: 'image',
    data,
    mimeType,
    _meta,
    annotations,
  }))
  if (text.trim()) content.unshift({ type: 'text', text })
  return {
    id: shortRandomId(),
    role: 'user',
    created: nowInSeconds(),
    content,
    metadata: { userVisible: true, agentVisible: true },
  }
}

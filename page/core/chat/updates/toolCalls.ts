import type { ToolCall, ToolCallUpdate } from '@agentclientprotocol/sdk/unstable'
import { readUpdateMeta } from '../../../../protocol/acpMeta'
import { isRecord } from '../../isRecord'
import {
  type ChatMessage,
  getToolResponses,
  type ToolRequest,
  type ToolResponse,
} from '../chatMessage'
import { LiveText } from '../liveOutput'
import type { Transcript } from '../transcript'
import { messagesChanged, type SessionEffect } from './effects'
import { findMessageForChunk, newMessage } from './messageOfChunk'
import { takeToolNotification } from './toolNotification'
import { toToolResult } from './toolResult'

/** State of a session's tool calls that isn't part of its messages. */
export class KnownToolCalls {
  /** Merged updates of each running call: the latest value of each field. */
  private readonly running = new Map<string, ToolCallUpdate>()
  private readonly answered: Set<string>

  constructor(
    messages: readonly ChatMessage[],
    /** Output of each running call. */
    readonly printed: Map<string, LiveText> = new Map(),
  ) {
    this.answered = new Set(messages.flatMap(getToolResponses).map(({ id }) => id))
  }

  accumulate({ _meta, ...fields }: ToolCallUpdate): ToolCallUpdate {
    const call = { ...this.running.get(fields.toolCallId), ...fields }
    this.running.set(call.toolCallId, call)
    return call
  }

  /** Appends to the output of a running call and returns all of it. */
  print(id: string, output: string): LiveText {
    const text = this.printed.get(id) ?? new LiveText()
    this.printed.set(id, text)
    text.add(output)
    return text
  }

  /** Forgets the running call. Returns false if it already had a result. */
  finish(id: string): boolean {
    this.printed.get(id)?.clear()
    this.printed.delete(id)
    this.running.delete(id)
    const first = !this.answered.has(id)
    this.answered.add(id)
    return first
  }
}

const addItem = (message: ChatMessage, item: ToolRequest | ToolResponse): ChatMessage => ({
  ...message,
  content: [...message.content, item],
})

/** Adds a call with its name and arguments. Later updates bring only its output and its result. */
export function addToolRequest(
  transcript: Transcript,
  toolCalls: KnownToolCalls,
  call: ToolCall,
): readonly SessionEffect[] {
  toolCalls.accumulate(call)
  const { toolCallId: id, title, status, kind, locations, rawInput, _meta } = call
  const { messageId, created, toolCall, inference } = readUpdateMeta(_meta)
  const origin = { role: 'assistant' as const, id: messageId, created }
  const position =
    findMessageForChunk(transcript, origin) ?? transcript.append(newMessage(origin, { inference }))
  const request: ToolRequest = {
    type: 'toolRequest',
    id,
    toolCall: {
      status: 'success',
      value: {
        name: toolCall?.toolName ?? title,
        arguments: isRecord(rawInput) ? rawInput : {},
      },
    },
    metadata: { title, status, extensionName: toolCall?.extensionName, kind, locations },
    _meta: _meta ?? undefined,
  }
  transcript.update(position, (message) =>
    message.content.some((item) => item.type === 'toolRequest' && item.id === id)
      ? message
      : addItem(message, request),
  )
  return messagesChanged
}

/** Passes on the output of a running call, or adds the result of a finished one. */
export function addToolResponse(
  transcript: Transcript,
  toolCalls: KnownToolCalls,
  update: ToolCallUpdate,
): readonly SessionEffect[] {
  const call = toolCalls.accumulate(update)
  const { toolCallId: id, status } = call
  if (status !== 'completed' && status !== 'failed')
    return takeToolNotification(update, (output) => toolCalls.print(id, output))
  if (!toolCalls.finish(id)) return []

  const { messageId, created, toolCall, mcpApp } = readUpdateMeta(update._meta)
  const known = messageId === undefined ? undefined : transcript.find('user', messageId)
  const position = known ?? transcript.append(newMessage({ role: 'user', id: messageId, created }))
  const result = toToolResult(call, mcpApp)
  const response: ToolResponse = {
    type: 'toolResponse',
    id,
    toolResult: { status: 'success', value: result },
    metadata: {
      title: call.title ?? undefined,
      status,
      extensionName: toolCall?.extensionName,
      kind: call.kind ?? undefined,
      locations: call.locations ?? undefined,
      rawOutput: result.structuredContent,
      content: call.content ?? undefined,
    },
  }
  transcript.update(position, (message) => addItem(message, response))
  return messagesChanged
}

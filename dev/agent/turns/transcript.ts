import { randomUUID } from 'node:crypto'
import type {
  ContentBlock,
  SessionUpdate,
  ToolCallContent,
  ToolKind,
} from '@agentclientprotocol/sdk/unstable'
import type { ToolNotification, UpdateMeta } from '../../../protocol/acpMeta'
import type { MessageUsage } from '../../../protocol/messages'
import { appendHistory } from '../sessions/history'
import type { LiveSession } from '../sessions/live'
import { readSession } from '../sessions/sessions'
import { unixSeconds } from '../state/time'

interface Message {
  role: 'user' | 'assistant'
  messageId: string
  created: number
  inference?: UpdateMeta['inference']
}

export interface ToolCall {
  id: string
  /** The extension's name, "__" and the tool's own. */
  name: string
  input: Record<string, unknown>
  kind?: ToolKind
}

interface ToolOutcome {
  failed?: boolean
  content: ToolCallContent[]
  rawOutput?: unknown
  /** The user interface that the result brings along. */
  mcpApp?: { resourceUri: string; extensionName: string; toolName: string }
}

export const textContent = (text: string): ToolCallContent => ({
  type: 'content',
  content: { type: 'text', text },
})

/** Writes a turn down: into the session's history and to everybody who watches. */
export class Transcript {
  private message: Message | undefined
  private replyId: string | undefined
  private readonly openCalls = new Map<string, ToolCall>()

  /** No message of the turn is older than `since` (Unix seconds). */
  constructor(
    private readonly session: LiveSession,
    private readonly since: number,
  ) {}

  /** A message of the user's. */
  addPrompt(prompt: ContentBlock[], messageId: string, facts: { steer?: true } = {}): void {
    this.message = { role: 'user', messageId, created: Math.max(unixSeconds(), this.since) }
    for (const content of prompt)
      this.write({ sessionUpdate: 'user_message_chunk', content, messageId }, facts)
    this.message = undefined
  }

  say(content: ContentBlock): void {
    const { messageId } = this.messageOf('assistant')
    this.write({ sessionUpdate: 'agent_message_chunk', content, messageId })
  }

  think(text: string): void {
    const { messageId } = this.messageOf('assistant')
    const content = { type: 'text' as const, text }
    this.write({ sessionUpdate: 'agent_thought_chunk', content, messageId })
  }

  startCall(call: ToolCall): void {
    this.messageOf('assistant')
    this.openCalls.set(call.id, call)
    this.write(
      {
        sessionUpdate: 'tool_call',
        toolCallId: call.id,
        title: call.name.split('__').at(-1) ?? call.name,
        kind: call.kind ?? 'other',
        status: 'in_progress',
        rawInput: call.input,
      },
      { toolCall: toolNames(call.name) },
    )
  }

  /** What a running tool tells meanwhile; no part of the history. */
  notify(callId: string, toolNotification: ToolNotification): void {
    this.session.update({
      sessionUpdate: 'tool_call_update',
      toolCallId: callId,
      status: 'in_progress',
      _meta: { toolNotification },
    })
  }

  finishCall(callId: string, { failed, mcpApp, ...result }: ToolOutcome): void {
    const call = this.openCalls.get(callId)
    if (!call) return
    this.openCalls.delete(callId)
    this.messageOf('user')
    this.write(
      {
        sessionUpdate: 'tool_call_update',
        toolCallId: callId,
        status: failed ? 'failed' : 'completed',
        ...result,
      },
      { toolCall: toolNames(call.name), mcpApp },
    )
  }

  /** So that no reader of the history waits for a result that never comes. */
  failOpenCalls(reason: string): void {
    for (const id of [...this.openCalls.keys()]) {
      this.finishCall(id, { failed: true, content: [textContent(reason)] })
    }
  }

  /** What the last reply has cost. */
  addUsage(usage: MessageUsage): void {
    if (!this.replyId) return
    const messageId = this.replyId
    appendHistory(this.session.id, { messageId, created: this.since, usage })
    this.session.qemUpdate({ sessionUpdate: 'message_usage', messageId, usage })
  }

  /** Results travel in a user message, and what the agent says after them starts a new one. */
  private messageOf(role: Message['role']): Message {
    if (this.message?.role !== role) {
      const created = Math.max(unixSeconds(), this.since)
      this.message = { role, messageId: `msg_${randomUUID()}`, created }
      if (role === 'assistant') {
        const { providerId: provider, modelId } = readSession(this.session.id)
        this.message.inference = { provider, requestedModel: modelId, resolvedModel: modelId }
        this.replyId = this.message.messageId
      }
    }
    return this.message
  }

  private write(update: SessionUpdate, facts?: UpdateMeta): void {
    this.session.update(this.keep(update, facts))
  }

  private keep(update: SessionUpdate, facts: UpdateMeta = {}): SessionUpdate {
    if (!this.message) throw new Error('Nothing is written outside a message')
    const { messageId, created, inference } = this.message
    const stamped = { ...update, _meta: { qem: { messageId, created, inference, ...facts } } }
    appendHistory(this.session.id, { messageId, created, update: stamped })
    return stamped
  }
}

function toolNames(toolName: string) {
  const end = toolName.lastIndexOf('__')
  return { toolName, extensionName: end > 0 ? toolName.slice(0, end) : undefined }
}

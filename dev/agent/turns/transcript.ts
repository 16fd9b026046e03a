import { randomUUID } from 'node:crypto'
import type {
  ContentBlock,
  SessionUpdate,
  ToolCallContent,
  ToolKind,
} from '@agentclientprotocol/sdk/unstable'
import type { ToolNotification, UpdateMeta } from '../../../protocol/acpMeta'
import type { MessageUsage } from '../../../protocol/fromBackend'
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
  /** Names of the extension and the tool, joined by "__". */
  name: string
  input: Record<string, unknown>
  kind?: ToolKind
}

interface ToolOutcome {
  failed?: boolean
  content: ToolCallContent[]
  rawOutput?: unknown
  /** The user interface that comes with the result. */
  mcpApp?: { resourceUri: string; extensionName: string; toolName: string }
}

export const textContent = (text: string): ToolCallContent => ({
  type: 'content',
  content: { type: 'text', text },
})

/** Records a turn: writes it to the session's history and sends it to all viewers. */
export class Transcript {
  private message: Message | undefined
  private replyId: string | undefined
  private readonly openCalls = new Map<string, ToolCall>()

  /** `since` (Unix seconds) is the earliest time that the turn's messages may carry. */
  constructor(
    private readonly session: LiveSession,
    private readonly since: number,
  ) {}

  /** Adds a message from the user. */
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

  /** Sends a running tool's log lines and progress to viewers, without storing them. */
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

  /** Marks unfinished calls as failed, so that they don't show as running forever. */
  failOpenCalls(reason: string): void {
    for (const id of [...this.openCalls.keys()]) {
      this.finishCall(id, { failed: true, content: [textContent(reason)] })
    }
  }

  /** Adds token usage and cost to the last reply. */
  addUsage(usage: MessageUsage): void {
    if (!this.replyId) return
    const messageId = this.replyId
    appendHistory(this.session.id, { messageId, created: this.since, usage })
    this.session.qemUpdate({ sessionUpdate: 'message_usage', messageId, usage })
  }

  /**
   * Starts a new message when the role changes. Tool results have the role `user`, so the agent's
   * next text is a new message.
   */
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
    this.session.update(this.store(update, facts))
  }

  private store(update: SessionUpdate, facts: UpdateMeta = {}): SessionUpdate {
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

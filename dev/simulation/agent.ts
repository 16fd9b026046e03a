import type { SessionUpdate } from '@agentclientprotocol/sdk/unstable'
import { backendStoppedMessage } from '../../bridge/records/backend'
import type { AcpClientHandlers } from '../../page/core/acp/client'
import type { Clock } from './clock'
import type { Random } from './random'

type Params = Record<string, unknown>

export interface StoredMessage {
  id: string
  role: 'user' | 'assistant'
  text: string
  /** Unix seconds. */
  created: number
  steer?: true
  /** Steps of a plan, in the format of the agent's plan tool. */
  plan?: string
}

/** Stored conversations by chat, shared by the agents of all windows. */
export type Conversations = Map<string, StoredMessage[]>

interface Turn {
  runId: string
  chat: string
  isCancelled: boolean
  /** Messages sent into the turn that the agent hasn't read yet. */
  steers: StoredMessage[]
  /** Ends the turn's wait for a permission, so that it checks its state again. */
  wake: () => void
}

export const openPlan = '- [>] test\n- [ ] publish'

const textOf = (prompt: unknown) =>
  (prompt as { text?: string }[]).map(({ text = '' }) => text).join('\n')

class RequestFailure extends Error {
  readonly code = -32603
}

/** Connection of a page to its agent. Keeps the order of messages in each direction. */
class Connection {
  isOpen = true
  private readonly end = new AbortController()
  readonly signal = this.end.signal
  private readonly delay: number
  private readonly pending = new Set<(error: Error) => void>()
  private tellClosed = () => {}
  readonly closed = new Promise<void>((resolve) => {
    this.tellClosed = resolve
  })
  readonly loaded = new Set<string>()

  constructor(
    private readonly agent: Agent,
    readonly handlers: AcpClientHandlers,
    private readonly toPage: (milliseconds: number, action: () => void) => void,
    random: Random,
  ) {
    this.delay = random.pick([1, 1, 5, 60, 250]) ?? 1
  }

  close = () => {
    if (!this.isOpen) return
    this.isOpen = false
    // Through the page, because the code of a closed page must not run any more.
    this.toPage(0, () => {
      for (const fail of this.pending) fail(new Error('ACP connection closed'))
      this.pending.clear()
      this.end.abort()
      this.tellClosed()
    })
  }

  request = (method: string, params: Params) =>
    new Promise((resolve, reject) => {
      if (!this.isOpen) return reject(new Error('ACP connection closed'))
      this.pending.add(reject)
      const answer = (settle: () => void) =>
        this.send(() => {
          if (this.pending.delete(reject)) settle()
        })
      this.agent.clock.after(this.delay, () => {
        if (!this.isOpen || this.agent.hasEnded) return
        this.agent.answer(this, method, params).then(
          (result) => answer(() => resolve(result)),
          (error) => answer(() => reject(error)),
        )
      })
    })

  /** Delivers something to the page after a delay, unless the connection is lost by then. */
  send(action: () => void) {
    this.toPage(this.delay, () => {
      if (this.isOpen) action()
    })
  }

  update = (chat: string, update: SessionUpdate) =>
    this.send(() => void this.handlers.sessionUpdate({ sessionId: chat, update }))
}

/** The backend of one window. It survives reloads, and its turns may survive lost connections. */
export class Agent {
  hasEnded = false
  connection: Connection | undefined
  private readonly turns = new Set<Turn>()
  private readonly idle = new Map<string, Promise<unknown>>()

  constructor(
    readonly clock: Clock,
    private readonly random: Random,
    private readonly conversations: Conversations,
    /** Called for each message that the agent starts to answer. */
    private readonly onAnswer: (text: string) => void,
    /** Whether any window's agent runs a turn in the chat. */
    private readonly isAnyRunning: (chat: string) => boolean,
  ) {}

  /** Replaces the application's `connectAcp`. */
  connect(
    handlers: AcpClientHandlers,
    toPage: (milliseconds: number, action: () => void) => void,
  ): Promise<unknown> {
    return new Promise((resolve, reject) =>
      toPage(this.random.between(5, 400), () => {
        if (this.hasEnded) return reject(new Error(backendStoppedMessage))
        const connection = new Connection(this, handlers, toPage, this.random)
        this.connection = connection
        const { request, closed, close, signal } = connection
        const qem = new Proxy(
          {},
          { get: (_, name) => (params: Params) => request(String(name), params) },
        )
        const handle = { agent: { request, notify: request }, closed, close, signal }
        resolve({ client: { connection: handle, qem }, initializeResponse: {} })
      }),
    )
  }

  breakConnection({ losesTurns }: { losesTurns: boolean }) {
    this.connection?.close()
    this.connection = undefined
    if (losesTurns) for (const turn of this.turns) this.cancel(turn)
  }

  end() {
    this.hasEnded = true
    this.breakConnection({ losesTurns: true })
  }

  private cancel(turn: Turn) {
    turn.isCancelled = true
    turn.wake()
  }

  private sleep = (milliseconds: number) =>
    new Promise<void>((resolve) => {
      this.clock.after(milliseconds, () => this.hasEnded || resolve())
    })

  private read(chat: string): StoredMessage[] {
    const messages = this.conversations.get(chat)
    if (!messages) throw new RequestFailure(`SESSION_GONE: there is no session ${chat}`)
    return messages
  }

  isRunning = (chat: string) => !this.hasEnded && this.findTurn(chat) !== undefined

  private findTurn = (chat: string) => [...this.turns].find((turn) => turn.chat === chat)

  async answer(connection: Connection, method: string, params: Params): Promise<unknown> {
    const chat = String(params.sessionId)
    switch (method) {
      case 'session/new': {
        const sessionId = this.random.id()
        this.conversations.set(sessionId, [])
        connection.loaded.add(sessionId)
        return { sessionId }
      }
      case 'session/load': {
        for (const message of this.read(chat)) this.show(connection, chat, message)
        connection.loaded.add(chat)
        this.findTurn(chat)?.wake()
        this.tellRun(chat, this.findTurn(chat)?.runId ?? null)
        return {}
      }
      case 'session/prompt':
        return this.takePrompt(chat, textOf(params.prompt))
      case 'session/cancel':
        for (const turn of this.turns) if (turn.chat === chat) this.cancel(turn)
        return {}
      case 'sessionInfo_unstable': {
        const messages = this.read(chat)
        const last = messages.at(-1)
        const _meta = {
          messageCount: messages.length,
          lastMessageAt: last && new Date(last.created * 1000).toISOString(),
          isRunning: this.isAnyRunning(chat),
        }
        return { session: { sessionId: chat, cwd: '/work', title: 'A chat', _meta } }
      }
      case 'sessionSteer_unstable': {
        const turn = this.findTurn(chat)
        if (turn?.runId !== params.expectedRunId) throw new RequestFailure('The turn is over')
        const message = this.write('user', textOf(params.prompt))
        turn?.steers.push({ ...message, steer: true })
        return { runId: params.expectedRunId, messageId: message.id }
      }
      case 'sessionConversationTruncate_unstable': {
        const kept = this.read(chat).filter(({ created }) => created < Number(params.truncateFrom))
        this.conversations.set(chat, kept)
        return {}
      }
      case 'jobsList_unstable':
        return { jobs: [] }
      default:
        return {}
    }
  }

  private write(role: StoredMessage['role'], text: string): StoredMessage {
    return { id: this.random.id(), role, text, created: Math.floor(this.clock.now / 1000) }
  }

  private update(chat: string, update: SessionUpdate) {
    if (this.connection?.loaded.has(chat)) this.connection.update(chat, update)
  }

  private tellRun = (chat: string, activeRunId: string | null) =>
    this.update(chat, { sessionUpdate: 'session_info_update', _meta: { qem: { activeRunId } } })

  private show({ update }: Pick<Connection, 'update'>, chat: string, message: StoredMessage) {
    const { id: messageId, role, text, created, steer, plan } = message
    const _meta = { qem: { messageId, created, steer } }
    if (text)
      update(chat, {
        sessionUpdate: role === 'user' ? 'user_message_chunk' : 'agent_message_chunk',
        content: { type: 'text', text },
        messageId,
        _meta,
      })
    if (plan)
      update(chat, {
        sessionUpdate: 'tool_call',
        toolCallId: `plan ${messageId}`,
        title: 'todo_write',
        status: 'completed',
        rawInput: { content: plan },
        _meta: { qem: { ..._meta.qem, toolCall: { toolName: 'todo__todo_write' } } },
      })
  }

  /** Adds a message to the conversation and sends it to the page. */
  private say(chat: string, message: StoredMessage) {
    const conversation = this.read(chat)
    const created = Math.max(message.created, conversation.at(-1)?.created ?? 0)
    conversation.push({ ...message, created })
    this.show({ update: (...told) => this.update(...told) }, chat, { ...message, created })
  }

  private takePrompt(chat: string, text: string): Promise<unknown> {
    const turn: Turn = { runId: this.random.id(), chat, isCancelled: false, steers: [], wake() {} }
    this.turns.add(turn)
    const before = this.idle.get(chat) ?? Promise.resolve()
    const answer = before.then(() => this.play(turn, text)).finally(() => this.turns.delete(turn))
    this.idle.set(
      chat,
      answer.catch(() => {}),
    )
    return answer
  }

  /** Waits for the user's permission. Repeats the request on each new connection. */
  private async ask(turn: Turn) {
    const toolCall = { toolCallId: this.random.id(), title: 'A tool' }
    const options = [{ kind: 'allow_once', optionId: 'yes', name: 'Yes' } as const]
    let isAnswered = false
    let asked: Connection | undefined
    while (!isAnswered && !turn.isCancelled) {
      const { connection } = this
      if (connection !== asked && connection?.loaded.has(turn.chat)) {
        asked = connection
        const gone = new AbortController()
        void connection.closed.then(() => gone.abort())
        connection.send(async () => {
          const request = { sessionId: turn.chat, toolCall, options }
          await connection.handlers.requestPermission(request, gone.signal)
          if (!connection.isOpen) return
          isAnswered = true
          turn.wake()
        })
      }
      await new Promise<void>((resolve) => {
        turn.wake = resolve
      })
    }
  }

  private async play(turn: Turn, text: string) {
    const { chat } = turn
    this.read(chat)
    this.tellRun(chat, turn.runId)
    try {
      if (text.trim() === '/clear') this.clear(chat, text)
      else if (!(await this.reply(turn, text))) return { stopReason: 'cancelled' }
      return { stopReason: 'end_turn' }
    } finally {
      this.tellRun(chat, null)
    }
  }

  /** Empties the conversation. The command itself isn't added to it. */
  private clear(chat: string, command: string) {
    this.onAnswer([command, ...this.read(chat).map((message) => message.text)].join('\n'))
    this.conversations.set(chat, [])
  }

  /**
   * Answers in several parts, and reads the messages sent into the turn before each of them. Returns
   * false if the turn was cancelled.
   */
  private async reply(turn: Turn, text: string): Promise<boolean> {
    const { chat } = turn
    this.say(chat, this.write('user', text))
    if (text.includes('failing')) throw new RequestFailure('invalid api key')
    const parts = text.includes('slowly') ? 12 : 2
    for (let part = 0; part < parts; part += 1) {
      await this.sleep(this.random.between(20, 600))
      if (turn.isCancelled) return false
      if (part === 0) {
        if (text.includes('asking')) await this.ask(turn)
        if (turn.isCancelled) return false
        this.onAnswer(text)
      }
      for (const steer of turn.steers.splice(0)) {
        this.say(chat, steer)
        this.onAnswer(steer.text)
      }
      const isPlan = part === 0 && text.includes('plan')
      const message = this.write('assistant', isPlan ? '' : `Part ${part}. `)
      this.say(chat, isPlan ? { ...message, plan: openPlan } : message)
    }
    return true
  }
}

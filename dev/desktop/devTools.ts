import { EventEmitter } from 'node:events'
import type { Duplex, Readable, Writable } from 'node:stream'
// Playwright includes the protocol's types, but doesn't export them.
import type { Protocol } from '../../node_modules/playwright-core/types/protocol'

type Commands = Protocol.CommandParameters
type Results = Protocol.CommandReturnValues
type Events = Protocol.Events

interface Message {
  id?: number
  sessionId?: string
  method?: string
  params?: unknown
  result?: unknown
  error?: { message: string }
}

/** Chromium's debugging protocol over a pair of pipes. Chromium exits when they close. */
export class DevTools {
  private readonly sessions = new Map<string | undefined, EventEmitter>()
  private readonly waiting = new Map<number, (message: Message) => void>()
  private lastId = 0
  private rest: Buffer[] = []

  constructor(
    private readonly output: Writable | Duplex,
    input: Readable | Duplex,
  ) {
    input.on('data', (chunk: Buffer) => this.read(chunk))
    input.on('close', () => this.close())
    // Write errors need no handling: `close` rejects all open requests.
    output.on('error', () => {})
  }

  session(id?: string): DevToolsSession {
    const events = this.sessions.get(id) ?? new EventEmitter()
    this.sessions.set(id, events)
    return new DevToolsSession(events, (method, params) =>
      this.send({ sessionId: id, method, params }),
    )
  }

  /** Removes the session of a page that has closed. */
  forget(id: string): void {
    this.sessions.delete(id)
  }

  private send(message: Message): Promise<unknown> {
    this.lastId += 1
    const id = this.lastId
    return new Promise((resolve, reject) => {
      this.waiting.set(id, ({ result, error }) =>
        error ? reject(new Error(`${message.method}: ${error.message}`)) : resolve(result),
      )
      this.output.write(`${JSON.stringify({ id, ...message })}\0`)
    })
  }

  private read(chunk: Buffer): void {
    let start = 0
    for (let end = chunk.indexOf(0); end >= 0; end = chunk.indexOf(0, start)) {
      const text = Buffer.concat([...this.rest, chunk.subarray(start, end)]).toString('utf8')
      this.rest = []
      start = end + 1
      try {
        this.receive(JSON.parse(text))
      } catch (error) {
        // A listener threw. Rethrow later, so that the remaining messages are still handled.
        process.nextTick(() => {
          throw error
        })
      }
    }
    if (start < chunk.length) this.rest.push(chunk.subarray(start))
  }

  private receive(message: Message): void {
    if (message.id === undefined) {
      if (message.method) this.sessions.get(message.sessionId)?.emit(message.method, message.params)
      return
    }
    const answer = this.waiting.get(message.id)
    this.waiting.delete(message.id)
    answer?.(message)
  }

  private close(): void {
    for (const answer of this.waiting.values()) answer({ error: { message: 'Chromium has ended' } })
    this.waiting.clear()
  }
}

/** Commands and events of the protocol, for the whole browser or for one page or frame. */
export class DevToolsSession {
  constructor(
    private readonly events: EventEmitter,
    private readonly request: (method: string, params: unknown) => Promise<unknown>,
  ) {}

  on<Name extends keyof Events>(name: Name, listener: (event: Events[Name]) => void): void {
    this.events.on(name, listener)
  }

  send<Name extends keyof Commands>(name: Name, params?: Commands[Name]): Promise<Results[Name]> {
    // The protocol's types define the result of each command.
    return this.request(name, params) as Promise<Results[Name]>
  }

  /** Sends a command that may fail, because the page or Chromium may be gone already. */
  post<Name extends keyof Commands>(name: Name, params?: Commands[Name]): void {
    this.send(name, params).catch(() => {})
  }
}

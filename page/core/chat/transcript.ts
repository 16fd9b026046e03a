import type { ChatMessage } from './chatMessage'

/**
 * The messages of a session, changed by streamed updates. Callers may keep the list from
 * `getMessages`: the next change copies it (copy on write), and messages are never mutated.
 */
export class Transcript {
  private list: ChatMessage[] = []
  private handedOut = false
  private readonly positions = {
    user: new Map<string, number>(),
    assistant: new Map<string, number>(),
  }
  /** Ids of messages sent into a running turn that the backend hasn't streamed back yet. */
  readonly localSteers = new Set<string>()
  /**
   * Ids of user messages that came from the backend, not from this window. A message with another
   * id is a new one, even if its text is the same.
   */
  readonly backendMessageIds = new Set<string>()

  constructor(messages: readonly ChatMessage[] = []) {
    for (const message of messages) this.append(message)
  }

  getMessages(): readonly ChatMessage[] {
    this.handedOut = true
    return this.list
  }

  get length(): number {
    return this.list.length
  }

  get last(): ChatMessage | undefined {
    return this.list.at(-1)
  }

  find(role: ChatMessage['role'], id: string): number | undefined {
    return this.positions[role].get(id)
  }

  findById(id: string): number | undefined {
    return this.find('assistant', id) ?? this.find('user', id)
  }

  findLast(matches: (message: ChatMessage) => boolean): number | undefined {
    const position = this.list.findLastIndex(matches)
    return position < 0 ? undefined : position
  }

  append(message: ChatMessage): number {
    const position = this.writableList().push(message) - 1
    this.remember(message, position)
    return position
  }

  update(position: number, change: (message: ChatMessage) => ChatMessage): ChatMessage {
    const before = this.list[position]
    if (!before) throw new RangeError(`The conversation has no message ${position}`)
    const after = change(before)
    this.writableList()[position] = after
    if (after.id !== before.id) {
      if (before.id !== undefined) this.positions[before.role].delete(before.id)
      this.remember(after, position)
    }
    return after
  }

  /**
   * Replaces every message with the result of `change`, or removes it if that is undefined. Returns
   * whether anything changed.
   */
  rewrite(change: (message: ChatMessage) => ChatMessage | undefined): boolean {
    const before = this.list
    const after = before.map(change)
    if (after.every((message, position) => message === before[position])) return false
    this.list = after.filter((message) => message !== undefined)
    this.handedOut = false
    for (const positions of Object.values(this.positions)) positions.clear()
    for (const [position, message] of this.list.entries()) this.remember(message, position)
    return true
  }

  private writableList(): ChatMessage[] {
    if (this.handedOut) {
      this.list = this.list.slice()
      this.handedOut = false
    }
    return this.list
  }

  private remember({ id, role }: ChatMessage, position: number): void {
    if (id !== undefined && !this.positions[role].has(id)) this.positions[role].set(id, position)
  }
}

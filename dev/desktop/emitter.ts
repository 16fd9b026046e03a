import { EventEmitter } from 'node:events'

/** First argument of events whose default action a listener can prevent. */
export class DesktopEvent {
  defaultPrevented = false

  preventDefault(): void {
    this.defaultPrevented = true
  }
}

// biome-ignore lint/suspicious/noExplicitAny: listeners of every signature
type Listener = (...args: any[]) => void

/** Throws when a listener is added for an event that is never emitted. */
export class DesktopEmitter<Name extends string> extends EventEmitter {
  constructor(private readonly known: readonly Name[]) {
    super()
  }

  override on(name: string | symbol, listener: Listener): this {
    if (name !== 'error' && !this.known.some((event) => event === name)) {
      throw new Error(`dev/desktop: ${this.constructor.name} sends no event "${String(name)}".`)
    }
    return super.on(name, listener)
  }

  override addListener(name: string | symbol, listener: Listener): this {
    return this.on(name, listener)
  }

  /** Emits an event. Returns whether a listener prevented its default action. */
  protected ask(name: Name, ...args: unknown[]): boolean {
    const event = new DesktopEvent()
    this.emit(name, event, ...args)
    return event.defaultPrevented
  }
}

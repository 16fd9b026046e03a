import { EventEmitter } from 'node:events'

/** The first argument of events whose default a listener can prevent. */
export class DesktopEvent {
  defaultPrevented = false

  preventDefault(): void {
    this.defaultPrevented = true
  }
}

// biome-ignore lint/suspicious/noExplicitAny: listeners of every signature
type Listener = (...args: any[]) => void

/** An emitter that refuses listeners to events it never sends, so that none waits in vain. */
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

  /** Answers whether a listener prevented the default. */
  protected ask(name: Name, ...args: unknown[]): boolean {
    const event = new DesktopEvent()
    this.emit(name, event, ...args)
    return event.defaultPrevented
  }
}

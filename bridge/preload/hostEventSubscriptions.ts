import type { HostEventName, HostEvents } from '../hostEvents'

/** The part of the runtime's `ipcRenderer` that is needed here. */
interface HostEventSource {
  on(name: string, listener: (event: unknown, ...values: unknown[]) => void): unknown
}

interface Subscription {
  /** The function that the page passed in, and passes again to unsubscribe. */
  callback: unknown
  deliver(...values: unknown[]): void
}

/** Listens to each host channel once and passes its events on to this page's subscribers. */
export class HostEventSubscriptions {
  private readonly channels = new Map<HostEventName, Subscription[]>()

  constructor(
    private readonly host: HostEventSource,
    private readonly isSame: (one: unknown, other: unknown) => boolean,
  ) {}

  subscribe<Name extends HostEventName>(
    name: Name,
    callback: unknown,
    deliver: (...values: HostEvents[Name]) => void,
  ): () => void {
    if (!this.channels.has(name)) this.listen(name)
    const subscription: Subscription = { callback, deliver }
    this.channels.set(name, [...this.subscribedTo(name), subscription])
    return () => this.remove(name, subscription)
  }

  unsubscribe(name: HostEventName, callback: unknown): void {
    this.remove(
      name,
      this.subscribedTo(name).find((subscription) => this.isSame(subscription.callback, callback)),
    )
  }

  /** Sends an event to this page's own subscribers only, not to the host or other windows. */
  emit<Name extends HostEventName>(name: Name, ...values: HostEvents[Name]): void {
    this.deliver(name, values)
  }

  /**
   * The listener stays for as long as the page. Written inside `subscribe`, it would keep the first
   * subscriber in memory as well, and with it a whole conversation.
   */
  private listen(name: HostEventName): void {
    this.host.on(name, (_event, ...values) => this.deliver(name, values))
  }

  /** An error in one subscriber must not keep the event from the others. */
  private deliver(name: HostEventName, values: unknown[]): void {
    for (const subscription of this.subscribedTo(name)) {
      try {
        subscription.deliver(...values)
      } catch (error) {
        console.error(`A listener to ${name} failed:`, error)
      }
    }
  }

  private remove(name: HostEventName, subscription: Subscription | undefined): void {
    this.channels.set(
      name,
      this.subscribedTo(name).filter((other) => other !== subscription),
    )
  }

  private subscribedTo(name: HostEventName): Subscription[] {
    return this.channels.get(name) ?? []
  }
}

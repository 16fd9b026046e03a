import type { HostEventName, HostEvents } from '../events'

/** The runtime's end of the channels from the host. */
interface HostEventSource {
  on(name: string, listener: (event: unknown, ...values: unknown[]) => void): unknown
}

interface Subscription {
  /** What the page gave, to find the subscription again. */
  callback: unknown
  deliver(...values: unknown[]): void
}

/** Hears each channel of the host once and hands its events on to this page's subscribers. */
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
    if (!this.channels.has(name)) {
      this.host.on(name, (_event, ...values) => this.deliver(name, values))
    }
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

  /** Reaches the subscribers of this page alone. */
  emit<Name extends HostEventName>(name: Name, ...values: HostEvents[Name]): void {
    this.deliver(name, values)
  }

  /** A subscriber that fails keeps nothing from the others. */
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

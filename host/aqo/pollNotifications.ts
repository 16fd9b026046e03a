import type { AqoNotification, AqoSessionEvent } from '../../bridge/records/aqo'
import { isRecord, withoutNulls } from '../records'
import type { AqoClient } from './aqoClient'
import { AqoLoginError, type PlatformAnswer } from './aqoRequests'

const fastForMs = 10 * 60_000
const fastPollMs = 15_000
const pollMs = 60_000
const maxKnownIds = 500
const maxAnnounced = 3

type Item = AqoNotification & { id: string }

const isId = (id: unknown): id is string => typeof id === 'string' && /^[\w-]+$/.test(id)

/** Polls the platform for the signed-in user's notifications. */
export class AqoNotifications {
  private unread = 0
  /** Ids seen so far; undefined until the first poll, which announces nothing. */
  private known?: Set<string>
  private polling = false
  private fastUntil = 0
  private timer?: NodeJS.Timeout
  /** Generation number: a poll's answer is ignored if this has changed since its request. */
  private epoch = 0

  constructor(
    private readonly client: Pick<AqoClient, 'user' | 'call' | 'renewToken'>,
    private readonly tell: (event: AqoSessionEvent) => void,
    private readonly onPolled: (unread: number) => void = () => {},
  ) {}

  /** Starts over for the user who is signed in now. */
  restart(): void {
    this.epoch += 1
    this.known = undefined
    this.fastUntil = Date.now() + fastForMs
    this.unread = 0
    this.scheduleNext()
  }

  private scheduleNext(): void {
    clearTimeout(this.timer)
    if (!this.client.user) return
    const delay = Date.now() < this.fastUntil ? fastPollMs : pollMs
    this.timer = setTimeout(async () => {
      await this.poll()
      this.scheduleNext()
    }, delay).unref()
  }

  /** Never rejects: the next poll tries again. */
  async poll(): Promise<void> {
    if (this.polling) return
    this.polling = true
    const { epoch } = this
    try {
      // The old token is still valid if its renewal fails.
      if (this.client.user) await this.client.renewToken().catch(() => {})
      if (!this.client.user) return
      const answer = await this.client.call('notify_list', { unread: '1' })
      if (!answer?.ok || epoch !== this.epoch) return
      const items = itemsOf(answer)
      this.setUnread(items.length)
      this.announce(items)
      this.onPolled(this.unread)
    } catch {
      // The platform is out of reach.
    } finally {
      this.polling = false
    }
  }

  private announce(items: Item[]): void {
    const { known } = this
    const ids = items.map(({ id }) => id)
    this.known = new Set([...(known ?? []), ...ids])
    if (this.known.size > maxKnownIds) this.known = new Set(ids)
    const news = items.filter(({ id, read }) => known && !known.has(id) && read !== true)
    if (news.length > 0) this.tell({ type: 'notify', items: news.slice(0, maxAnnounced) })
  }

  getUnread(): number {
    return this.unread
  }

  private setUnread(count: number): void {
    const unread = Math.max(0, Math.floor(count))
    if (unread === this.unread) return
    this.unread = unread
    this.tell({ type: 'unread', count: unread })
  }

  async list(): Promise<Item[]> {
    if (!this.client.user) return []
    const answer = await this.client.call('notify_list')
    if (!answer || !this.client.user) return []
    if (!answer.ok) throw new AqoLoginError('server_error')
    return itemsOf(answer)
  }

  async markRead(id: string): Promise<boolean> {
    const answer = isId(id) ? await this.tryCall('notify.mark_read', { id }) : undefined
    if (!answer?.ok) return false
    this.finishMarking(answer, this.unread - 1)
    return true
  }

  async markAllRead(ids: unknown): Promise<{ ok: boolean; unread: number }> {
    const answer = await this.tryCall('notify.mark_all_read')
    if (answer?.ok) this.finishMarking(answer, 0)
    // Older platforms don't have this tool: mark each item.
    else if (answer?.status === 400 || answer?.status === 404) {
      const known = Array.isArray(ids) ? ids.filter(isId) : []
      await Promise.all(known.map((id) => this.markRead(id)))
      const unread = await this.tryCall('notify_list', { unread: '1' })
      if (unread?.ok) this.setUnread(itemsOf(unread).length)
    } else return { ok: false, unread: this.unread }
    return { ok: true, unread: this.unread }
  }

  private finishMarking({ data }: PlatformAnswer, otherwise: number): void {
    this.epoch += 1
    const unread = isRecord(data) ? data.unread : undefined
    this.setUnread(typeof unread === 'number' ? unread : otherwise)
  }

  /** Undefined when nobody is signed in or the call fails. */
  private async tryCall(tool: string, args?: Record<string, unknown>) {
    if (!this.client.user) return undefined
    return this.client.call(tool, args).catch(() => undefined)
  }
}

function itemsOf({ data }: PlatformAnswer): Item[] {
  const items: unknown = isRecord(data) ? data.notifications : undefined
  if (!Array.isArray(items)) return []
  return items
    .filter((item): item is Item => isRecord(item) && typeof item.id === 'string')
    .map(withoutNulls)
}

import type { Clock, Timer } from './clock'
import type { Random } from './random'

type LockAction = (lock: Lock | null) => unknown

interface LockRequest {
  name: string
  mode: LockMode
  page: Page
  start: () => void
}

/** How long it takes until the disk has what a page has stored, in milliseconds. */
export const flushMs = 1500
/** What the storage holds, in characters. */
const mostCharacters = 5_200_000

/** What all windows of the application share: its storage and its locks. */
export class Browser {
  /** Its members are the entries, as `Object.keys` is to find them. */
  readonly localStorage: Record<string, unknown>
  readonly pages = new Set<Page>()
  private held: LockRequest[] = []
  private waiting: LockRequest[] = []
  private disk: Record<string, unknown> = {}
  private isFlushDue = false

  constructor(
    readonly clock: Clock,
    readonly random: Random,
  ) {
    this.localStorage = createStorage((key, newValue) => this.tellStored(key, newValue))
  }

  /** The page whose code runs. Only one does at a time. */
  active: Page | undefined

  private tellStored(key: string, newValue: string | null) {
    for (const page of this.pages) {
      if (page === this.active) continue
      const event = Object.assign(new Event('storage'), { key, newValue })
      page.after(this.random.between(1, 20), () => page.events.dispatchEvent(event))
    }
    if (this.isFlushDue) return
    this.isFlushDue = true
    this.clock.after(flushMs, () => {
      this.isFlushDue = false
      this.disk = { ...this.localStorage }
    })
  }

  /** The power fails. What the disk doesn't have yet is gone. */
  loseUnsaved() {
    for (const page of this.pages) this.close(page)
    for (const key of Object.keys(this.localStorage)) delete this.localStorage[key]
    Object.assign(this.localStorage, this.disk)
  }

  close(page: Page) {
    page.isOpen = false
    this.pages.delete(page)
    this.waiting = this.waiting.filter((request) => request.page !== page)
    this.held = this.held.filter((request) => request.page !== page)
    this.grant()
  }

  private canHold = ({ name, mode }: LockRequest, before: LockRequest[]) =>
    before.every((one) => one.name !== name || (mode === 'shared' && one.mode === 'shared'))

  /** In the order in which they were asked for. */
  private grant() {
    const passed: LockRequest[] = []
    for (const request of this.waiting) {
      if (this.canHold(request, [...this.held, ...passed])) {
        this.held.push(request)
        request.start()
      } else passed.push(request)
    }
    this.waiting = passed
  }

  locksOf(page: Page) {
    const request = (name: string, ...rest: [LockAction] | [LockOptions, LockAction]) =>
      new Promise((resolve, reject) => {
        const [{ mode = 'exclusive', ifAvailable = false }, action] =
          rest.length === 1 ? [{}, rest[0]] : rest
        const run = async (lock: Lock | null) => action(lock)
        const entry: LockRequest = {
          name,
          mode,
          page,
          start: () =>
            page.after(0, () => {
              run({ name, mode })
                .then(resolve, reject)
                .finally(() => {
                  this.held = this.held.filter((one) => one !== entry)
                  this.grant()
                })
            }),
        }
        page.after(1, () => {
          if (ifAvailable && !this.canHold(entry, [...this.held, ...this.waiting]))
            return run(null).then(resolve, reject)
          this.waiting.push(entry)
          this.grant()
        })
      })
    const query = () =>
      new Promise((resolve) => page.after(1, () => resolve({ held: [...this.held] })))
    return { request, query }
  }
}

function createStorage(onChange: (key: string, value: string | null) => void) {
  const storage: Record<string, unknown> = Object.create({
    getItem: (key: string) => (Object.hasOwn(storage, key) ? storage[key] : null),
    setItem(key: string, value: string) {
      const others = Object.keys(storage).filter((name) => name !== key)
      const length = others.reduce((sum, name) => sum + String(storage[name]).length, value.length)
      if (length > mostCharacters) throw new DOMException('Full', 'QuotaExceededError')
      if (storage[key] === value) return
      storage[key] = value
      onChange(key, value)
    },
    removeItem(key: string) {
      if (!Object.hasOwn(storage, key)) return
      delete storage[key]
      onChange(key, null)
    },
  })
  return storage
}

/** What belongs to a window, whatever page it shows: it outlives a reload. */
export const createSessionStorage = () => createStorage(() => {})

/** One page of a window, until it is closed or reloaded. */
export class Page {
  isOpen = true
  readonly events = new EventTarget()
  hash = ''
  private readonly navigator: { onLine: boolean; locks: unknown }

  constructor(
    private readonly browser: Browser,
    private readonly sessionStorage: Record<string, unknown>,
  ) {
    browser.pages.add(this)
    this.navigator = { onLine: true, locks: browser.locksOf(this) }
  }

  setOnline(isOnline: boolean) {
    this.navigator.onLine = isOnline
    this.run(() => this.events.dispatchEvent(new Event(isOnline ? 'online' : 'offline')))
  }

  /** Lets the page's code run. */
  run<Answer>(action: () => Answer): Answer {
    this.browser.active = this
    return action()
  }

  /** Does something in a while, if the page is still there. */
  after = (milliseconds: number, action: () => void): Timer =>
    this.browser.clock.after(milliseconds, () => {
      if (this.isOpen) this.run(action)
    })

  /** What the page's code finds in place of a browser's things. */
  globals(): Record<string, unknown> {
    const { browser, events, sessionStorage } = this
    const { clock, random, localStorage } = browser
    const setTimeout = (action: () => void, milliseconds = 0) => this.after(milliseconds, action)
    const clearTimeout = (timer?: Timer) => {
      if (timer) timer.action = undefined
    }
    const setInterval = (action: () => void, milliseconds: number) => {
      const interval = { timer: setTimeout(repeat, milliseconds) }
      function repeat() {
        interval.timer = setTimeout(repeat, milliseconds)
        action()
      }
      return interval
    }
    const clearInterval = (interval?: { timer: Timer }) => clearTimeout(interval?.timer)
    class PageDate extends Date {
      constructor(value: number | string = clock.now) {
        super(value)
      }
      static override now = () => clock.now
    }
    const location = {
      get hash() {
        return page.hash
      },
    }
    const page = this
    const target = {
      addEventListener: events.addEventListener.bind(events),
      removeEventListener: events.removeEventListener.bind(events),
      dispatchEvent: events.dispatchEvent.bind(events),
    }
    const timers = { setTimeout, clearTimeout, setInterval, clearInterval }
    const storages = { localStorage, sessionStorage }
    return {
      ...timers,
      ...target,
      ...storages,
      Date: PageDate,
      Math: Object.assign(Object.create(Math), { random: random.next }),
      crypto: { randomUUID: random.id },
      navigator: this.navigator,
      document: { visibilityState: 'visible', hasFocus: () => true, documentElement: {} },
      location,
      window: { ...timers, ...target, ...storages, location },
      // What goes wrong is told by what becomes of the messages.
      console: { ...console, error() {}, warn() {}, info() {}, log() {}, debug() {} },
    }
  }
}

import type { Clock, Timer } from './clock'
import type { Random } from './random'

type LockAction = (lock: Lock | null) => unknown

interface LockRequest {
  name: string
  mode: LockMode
  page: Page
  start: () => void
}

/** Milliseconds until changes of the storage are on the disk. */
export const flushMs = 1500
/** Capacity of the storage in characters. */
const mostCharacters = 5_200_000

/** The part of a browser that all windows share: local storage and web locks. */
export class Browser {
  /** The entries are own properties, because the application lists them with `Object.keys`. */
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

  /** The page whose code is running. */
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

  /** Simulates a power failure: changes that aren't on the disk yet are lost. */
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

  /** Grants waiting lock requests, in the order of their arrival. */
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

/** Creates the session storage of a window, which survives reloads. */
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

  /** Runs code of the page. */
  run<Answer>(action: () => Answer): Answer {
    this.browser.active = this
    return action()
  }

  /** Runs an action after a delay, if the page is still open. */
  after = (milliseconds: number, action: () => void): Timer =>
    this.browser.clock.after(milliseconds, () => {
      if (this.isOpen) this.run(action)
    })

  /** Returns the simulated browser globals for the page's code. */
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
      document: {
        visibilityState: 'visible',
        hasFocus: () => true,
        documentElement: {},
        querySelector: () => null,
      },
      CSS: { escape: String },
      location,
      window: { ...timers, ...target, ...storages, location },
      // Errors are expected here. Real faults show in what happens to the messages.
      console: { ...console, error() {}, warn() {}, info() {}, log() {}, debug() {} },
    }
  }
}

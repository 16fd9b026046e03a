export interface Timer {
  readonly at: number
  readonly order: number
  action?: () => void
}

const isEarlier = (one: Timer, other: Timer) =>
  one.at < other.at || (one.at === other.at && one.order < other.order)

/** Waits until all code that awaits resolved promises has run. */
const settle = () => new Promise<void>((resolve) => setImmediate(resolve))

/** Virtual clock, which jumps from one timer to the next. */
export class Clock {
  now = Date.UTC(2030, 0, 7, 9)
  /** Number of timers that have fired. */
  count = 0
  private order = 0
  /** Binary heap with the earliest timer on top. */
  private readonly timers: Timer[] = []

  after(milliseconds: number, action: () => void): Timer {
    this.order += 1
    const timer = { at: this.now + Math.max(0, milliseconds || 0), order: this.order, action }
    this.push(timer)
    return timer
  }

  /** Advances the clock and fires the timers that are due until then. */
  async passUntil(end: number): Promise<void> {
    await settle()
    for (let next = this.timers[0]; next && next.at <= end; next = this.timers[0]) {
      this.pop()
      if (!next.action) continue
      this.now = next.at
      this.count += 1
      next.action()
      await settle()
    }
    this.now = end
  }

  pass = (milliseconds: number) => this.passUntil(this.now + milliseconds)

  private push(timer: Timer) {
    const { timers } = this
    let place = timers.length
    for (; place > 0; ) {
      const above = (place - 1) >> 1
      const parent = timers[above]
      if (!parent || !isEarlier(timer, parent)) break
      timers[place] = parent
      place = above
    }
    timers[place] = timer
  }

  private pop() {
    const { timers } = this
    const last = timers.pop()
    if (!last || timers.length === 0) return
    let place = 0
    for (;;) {
      let below = 2 * place + 1
      let child = timers[below]
      const right = timers[below + 1]
      if (child && right && isEarlier(right, child)) {
        below += 1
        child = right
      }
      if (!child || !isEarlier(child, last)) break
      timers[place] = child
      place = below
    }
    timers[place] = last
  }
}

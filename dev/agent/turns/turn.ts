import { randomUUID } from 'node:crypto'
import { EventEmitter, once } from 'node:events'
import type { SteerContent } from '../../../protocol/records/sessions'

interface Steer {
  messageId: string
  prompt: SteerContent[]
}

/** One answer of the agent, from the prompt to its end. */
export class Turn {
  readonly id = `run_${randomUUID()}`
  private readonly controller = new AbortController()
  readonly signal = this.controller.signal
  /** What the user sent meanwhile and the agent has not read yet. */
  private steers: Steer[] = []
  private readonly arrivals = new EventEmitter()

  cancel(): void {
    this.controller.abort()
  }

  steer(prompt: SteerContent[]): Steer {
    const steer = { messageId: `msg_${randomUUID()}`, prompt }
    this.steers.push(steer)
    this.arrivals.emit('steer')
    return steer
  }

  takeSteers(): Steer[] {
    const taken = this.steers
    this.steers = []
    return taken
  }

  /** Settles once there is something to read. */
  async steered(): Promise<void> {
    if (this.steers.length === 0) await once(this.arrivals, 'steer', { signal: this.signal })
  }
}

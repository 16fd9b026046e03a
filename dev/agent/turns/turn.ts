import { randomUUID } from 'node:crypto'
import { EventEmitter, once } from 'node:events'
import type { SteerContent } from '../../../protocol/records/sessions'

interface Steer {
  messageId: string
  prompt: SteerContent[]
}

/** One run of the agent, from the prompt to the end of the answer. */
export class Turn {
  readonly id = `run_${randomUUID()}`
  private readonly controller = new AbortController()
  readonly signal = this.controller.signal
  /** Messages sent into the turn that the agent hasn't read yet. */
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

  /** Resolves once there is a message to read. */
  async steered(): Promise<void> {
    if (this.steers.length === 0) await once(this.arrivals, 'steer', { signal: this.signal })
  }
}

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
  private wasSteered = false

  cancel(): void {
    this.controller.abort()
  }

  steer(prompt: SteerContent[]): Steer {
    const steer = { messageId: `msg_${randomUUID()}`, prompt }
    this.steers.push(steer)
    this.wasSteered = true
    this.arrivals.emit('steer')
    return steer
  }

  takeSteers(): Steer[] {
    const taken = this.steers
    this.steers = []
    return taken
  }

  /**
   * Resolves once a message has been sent into the turn since the last call, even if the agent has
   * read it already.
   */
  async steered(): Promise<void> {
    if (!this.wasSteered) await once(this.arrivals, 'steer', { signal: this.signal })
    this.wasSteered = false
  }
}

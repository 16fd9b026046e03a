import { EventEmitter, once } from 'node:events'
import type { AgentContext, SessionUpdate } from '@agentclientprotocol/sdk/unstable'
import { messages, type QemSessionUpdate } from '../../../protocol/messages'
import type { Turn } from '../turns/turn'
import { type HistoryEvent, readHistory } from './history'

/** A window's connection. */
export interface Viewer {
  client: AgentContext
  /** Aborted when the connection is gone. */
  gone: AbortSignal
  /** Cuts the connection, as a broken network does. */
  cut: () => void
}

/** A session as this process has it open: who looks at it and which turns run or wait. */
export class LiveSession {
  readonly turns = new Set<Turn>()
  /** Settles when the last turn asked for so far has ended. */
  idle: Promise<unknown> = Promise.resolve()
  /** The next prompt is lost on its way. */
  isDeaf = false
  private readonly viewers = new Set<Viewer>()
  private readonly arrivals = new EventEmitter()

  constructor(readonly id: string) {}

  get runningTurn(): Turn | undefined {
    return this.turns.values().next().value
  }

  /** The newest viewer is the one that gets the questions. */
  addViewer(viewer: Viewer): void {
    this.viewers.delete(viewer)
    this.viewers.add(viewer)
    viewer.gone.addEventListener('abort', () => this.viewers.delete(viewer), { once: true })
    this.arrivals.emit('viewer')
  }

  removeViewer(viewer: Viewer): void {
    this.viewers.delete(viewer)
  }

  cutViewers(): void {
    for (const viewer of this.viewers) viewer.cut()
  }

  update(update: SessionUpdate): void {
    for (const viewer of this.viewers) sendUpdate(viewer, this.id, update)
  }

  qemUpdate(update: QemSessionUpdate): void {
    for (const viewer of this.viewers) sendQemUpdate(viewer, this.id, update)
  }

  /** Asks the user. A question whose window goes away is put to the next one that comes. */
  async ask<Answer>(
    question: (client: AgentContext, signal: AbortSignal) => Promise<Answer>,
    signal: AbortSignal,
  ): Promise<Answer> {
    for (;;) {
      signal.throwIfAborted()
      const viewer = [...this.viewers].at(-1)
      if (!viewer) {
        await once(this.arrivals, 'viewer', { signal })
        continue
      }
      try {
        return await question(viewer.client, signal)
      } catch (error) {
        if (!viewer.gone.aborted) throw error
        this.viewers.delete(viewer)
      }
    }
  }
}

const liveSessions = new Map<string, LiveSession>()

export function liveSession(id: string): LiveSession {
  const session = liveSessions.get(id) ?? new LiveSession(id)
  liveSessions.set(id, session)
  return session
}

export function closeLiveSession(id: string): void {
  for (const turn of liveSessions.get(id)?.turns ?? []) turn.cancel()
  liveSessions.delete(id)
}

/** Shows the viewer the conversation so far; from then on it gets what is new. */
export function replayHistory(session: LiveSession, viewer: Viewer): void {
  for (const event of readHistory(session.id)) sendEvent(viewer, session.id, event)
  session.addViewer(viewer)
}

function sendEvent(viewer: Viewer, sessionId: string, event: HistoryEvent): void {
  if ('update' in event) sendUpdate(viewer, sessionId, event.update)
  else {
    const { messageId, usage } = event
    sendQemUpdate(viewer, sessionId, { sessionUpdate: 'message_usage', messageId, usage })
  }
}

// A viewer that has just left misses nothing: it loads the history when it comes back.
const leftAlready = () => {}

function sendUpdate({ client }: Viewer, sessionId: string, update: SessionUpdate): void {
  client.notify('session/update', { sessionId, update }).catch(leftAlready)
}

export function sendQemUpdate(
  { client }: Viewer,
  sessionId: string,
  update: QemSessionUpdate,
): void {
  const { wire, params } = messages.sessionUpdate
  client.notify(wire, params.parse({ sessionId, update })).catch(leftAlready)
}

import { EventEmitter, once } from 'node:events'
import type { AgentContext, SessionUpdate } from '@agentclientprotocol/sdk/unstable'
import { messages, type QemSessionUpdate } from '../../../protocol/fromBackend'
import type { Turn } from '../turns/turn'
import { type HistoryEvent, readHistory } from './history'

/** A window's connection. */
export interface Viewer {
  client: AgentContext
  /** Aborted when the connection closes. */
  gone: AbortSignal
  /** Drops the connection, as a broken network does. */
  cut: () => void
}

/** A session open in this process, with its connected windows and its running and waiting turns. */
export class LiveSession {
  readonly turns = new Set<Turn>()
  /** Resolves when all turns requested so far have ended. */
  idle: Promise<unknown> = Promise.resolve()
  /** Simulates a dead connection: the next prompt gets lost. */
  losesNextPrompt = false
  private readonly viewers = new Set<Viewer>()
  private readonly arrivals = new EventEmitter()

  constructor(readonly id: string) {}

  get runningTurn(): Turn | undefined {
    return this.turns.values().next().value
  }

  /** The viewer added last gets the agent's questions. */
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

  /** Asks the user a question. If the window closes before the answer, the next window is asked. */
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

/** Sends the viewer the conversation so far, then subscribes it to updates. */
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

// A viewer that disconnects misses nothing: it reloads the history when it returns.
const ignoreDisconnect = () => {}

function sendUpdate({ client }: Viewer, sessionId: string, update: SessionUpdate): void {
  client.notify('session/update', { sessionId, update }).catch(ignoreDisconnect)
}

export function sendQemUpdate(
  { client }: Viewer,
  sessionId: string,
  update: QemSessionUpdate,
): void {
  const { wire, params } = messages.sessionUpdate
  client.notify(wire, params.parse({ sessionId, update })).catch(ignoreDisconnect)
}

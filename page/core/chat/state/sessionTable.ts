import { emptySnapshot, type SessionSnapshot } from '../snapshot'
import type { SessionEffect } from '../updates/effects'
import {
  createSessionUpdateAdapter,
  type SessionUpdateAdapter,
} from '../updates/sessionUpdateAdapter'

export type ShowQuestion = (adapter: SessionUpdateAdapter) => readonly SessionEffect[]

/** Internal state of one session. */
export interface ChatSessionState {
  readonly sessionId: string
  /** Current state. While the session loads, readers still get `lastSnapshot`. */
  snapshot: SessionSnapshot
  lastSnapshot: SessionSnapshot
  adapter: SessionUpdateAdapter
  /** Unanswered questions by key, with the function that adds each to the conversation. */
  openQuestions: Map<string, ShowQuestion>
  /** State before a cancellation, restored if the cancellation can't be sent. */
  promptCancellationRestoreState: {
    activeRunId: string | null
    chatState: SessionSnapshot['chatState']
    openQuestions: Map<string, ShowQuestion>
  } | null
  /** Messages sent into the running turn that the backend hasn't confirmed yet. */
  pendingLocalSteerMessageIds: Set<string>
  /** Messages that the backend confirmed before this window added them. */
  preConfirmedSteerMessageIds: Set<string>
}

type SessionListener = (snapshot: SessionSnapshot) => void
type GlobalListener = (sessionId: string, snapshot: SessionSnapshot) => void

/** The sessions of the page and their subscribers. */
export function createSessionTable() {
  const states = new Map<string, ChatSessionState>()
  const listeners = new Map<string, Set<SessionListener>>()
  const globalListeners = new Set<GlobalListener>()

  return {
    get: (sessionId: string) => states.get(sessionId),

    getOrCreate(sessionId: string): ChatSessionState {
      const known = states.get(sessionId)
      if (known) return known
      const state: ChatSessionState = {
        sessionId,
        snapshot: emptySnapshot,
        lastSnapshot: emptySnapshot,
        adapter: createSessionUpdateAdapter(),
        openQuestions: new Map(),
        promptCancellationRestoreState: null,
        pendingLocalSteerMessageIds: new Set(),
        preConfirmedSteerMessageIds: new Set(),
      }
      states.set(sessionId, state)
      return state
    },

    /** Applies the changes and notifies the subscribers. */
    publish(state: ChatSessionState, changes: Partial<SessionSnapshot> = {}): SessionSnapshot {
      const { sessionId } = state
      const snapshot = { ...state.snapshot, ...changes }
      state.snapshot = snapshot
      state.lastSnapshot = snapshot
      for (const listener of listeners.get(sessionId) ?? []) listener(snapshot)
      for (const listener of globalListeners) listener(sessionId, snapshot)
      return snapshot
    },

    getSnapshot: (sessionId: string) => states.get(sessionId)?.lastSnapshot,
    listSessionIds: () => [...states.keys()],
    deleteSnapshot(sessionId: string): void {
      states.delete(sessionId)
    },

    subscribe(sessionId: string, listener: SessionListener): () => void {
      const followers = listeners.get(sessionId) ?? new Set()
      listeners.set(sessionId, followers.add(listener))
      return () => {
        followers.delete(listener)
        if (followers.size === 0 && listeners.get(sessionId) === followers)
          listeners.delete(sessionId)
      }
    },
    subscribeAll(listener: GlobalListener): () => void {
      globalListeners.add(listener)
      return () => {
        globalListeners.delete(listener)
      }
    },
  }
}

export type SessionTable = ReturnType<typeof createSessionTable>

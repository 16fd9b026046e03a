import { emptySnapshot, type SessionSnapshot } from '../snapshot'
import type { SessionEffect } from '../updates/effects'
import {
  createSessionUpdateAdapter,
  type SessionUpdateAdapter,
} from '../updates/sessionUpdateAdapter'

export type ShowQuestion = (adapter: SessionUpdateAdapter) => readonly SessionEffect[]

/** What the store knows of one session. */
export interface ChatSessionState {
  readonly sessionId: string
  /** As it stands. Only while the session loads do readers have an earlier one. */
  snapshot: SessionSnapshot
  lastSnapshot: SessionSnapshot
  adapter: SessionUpdateAdapter
  /** By their keys, each with what puts it into the conversation. */
  openQuestions: Map<string, ShowQuestion>
  /** What a cancellation took away, for when it can't be sent. */
  promptCancellationRestoreState: {
    activeRunId: string | null
    chatState: SessionSnapshot['chatState']
    openQuestions: Map<string, ShowQuestion>
  } | null
  /** Messages sent into the running turn that the backend has not taken up yet. */
  pendingLocalSteerMessageIds: Set<string>
  /** Taken up before this window had added the message. */
  preConfirmedSteerMessageIds: Set<string>
}

type SessionListener = (snapshot: SessionSnapshot) => void
type GlobalListener = (sessionId: string, snapshot: SessionSnapshot) => void

/** The page's sessions and whoever follows them. */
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

    /** Makes the changes and shows the session to everyone who follows it. */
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

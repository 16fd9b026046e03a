import { useSyncExternalStore } from 'react'

export interface Store<State> {
  get(): State
  subscribe(subscriber: () => void): () => void
}

/** Holds what several components show. A change that changes nothing tells nobody. */
export function createStore<State extends object>(initial: State) {
  let state = initial
  const subscribers = new Set<() => void>()
  return {
    get: () => state,
    set(change: Partial<State>) {
      const next = { ...state, ...change }
      const members = Object.keys(next) as (keyof State)[]
      if (members.every((member) => Object.is(next[member], state[member]))) return
      state = next
      for (const subscriber of subscribers) subscriber()
    },
    subscribe(subscriber: () => void) {
      subscribers.add(subscriber)
      return () => {
        subscribers.delete(subscriber)
      }
    },
  }
}

export const useStore = <State>({ get, subscribe }: Store<State>): State =>
  useSyncExternalStore(subscribe, get)

import { useSyncExternalStore } from 'react'
import { createListeners } from './listeners'

interface Store<State> {
  get(): State
  subscribe(subscriber: () => void): () => void
}

/** State that several components share. Subscribers hear only of changes that change a value. */
export function createStore<State extends object>(initial: State) {
  let state = initial
  const subscribers = createListeners()
  return {
    get: () => state,
    set(change: Partial<State>) {
      const next = { ...state, ...change }
      const members = Object.keys(next) as (keyof State)[]
      if (members.every((member) => Object.is(next[member], state[member]))) return
      state = next
      subscribers.tell()
    },
    subscribe: subscribers.add,
  }
}

export const useStore = <State>({ get, subscribe }: Store<State>): State =>
  useSyncExternalStore(subscribe, get)

import { createStore } from './store'

/**
 * A value of the host's that several components show. It is asked for once, when the first of them
 * comes, and followed for as long as one of them is there; whoever comes later has it at once.
 * `follow` hands on each value, and answers the function that ends it.
 */
export function createFollowed<Value>(follow: (show: (value: Value) => void) => () => void) {
  const store = createStore<{ value?: Value }>({})
  let followers = 0
  let end = () => {}
  return {
    get: () => store.get().value,
    subscribe(listener: () => void) {
      const stop = store.subscribe(listener)
      followers += 1
      if (followers === 1) end = follow((value) => store.set({ value }))
      return () => {
        stop()
        followers -= 1
        if (followers === 0) end()
      }
    },
  }
}

export type Followed<Value> = ReturnType<typeof createFollowed<Value>>

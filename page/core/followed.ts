import { createStore } from './store'

/**
 * Shares a value of the host among components: the first subscriber starts `follow`, the last one
 * to leave ends it, and later subscribers get the current value at once. `follow` passes on each
 * new value and returns the function that ends it.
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

import { useEffect, useId } from 'react'
import { createStore, useStore } from '../store'

/** Ids of the dialogs that want to ask the user, oldest first. */
const queue = createStore<{ waiting: readonly string[] }>({ waiting: [] })

/**
 * Opens consent dialogs one at a time: a dialog that replaced another could receive the answer
 * meant for the first. True while it is this dialog's turn.
 */
export function useTurnToAsk(wantsToAsk: boolean): boolean {
  const id = useId()
  const [first] = useStore(queue).waiting
  useEffect(() => {
    if (!wantsToAsk) return
    queue.set({ waiting: [...queue.get().waiting, id] })
    return () => queue.set({ waiting: queue.get().waiting.filter((other) => other !== id) })
  }, [wantsToAsk, id])
  return wantsToAsk && first === id
}

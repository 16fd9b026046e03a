import { useEffect, useId } from 'react'
import { createStore, useStore } from '../store'

/** Who wants to ask the user, oldest first. */
const queue = createStore<{ waiting: readonly string[] }>({ waiting: [] })

/**
 * Lets dialogs that ask for consent come one after the other: a question that takes another one's
 * place could get its answer. True while it is this dialog's turn.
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

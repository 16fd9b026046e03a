import type { Recipe } from '../../../protocol/records/recipes'
import { createStore } from '../store'

/** A recipe that waits for the user to accept or refuse it. */
interface RecipeConsentRequest {
  id: string
  recipe: Recipe
  hasSecurityWarnings: boolean
  isFromLink?: boolean
}

const answers = new Map<string, (accepted: boolean) => void>()
const store = createStore<{ pending: readonly RecipeConsentRequest[] }>({ pending: [] })

/** Oldest first. Returns the same array until it changes. */
export const getPendingRecipeConsentRequests = () => store.get().pending
export const subscribeRecipeConsentRequests = store.subscribe

/** Resolves when the user has answered, however long that takes. */
export function requestRecipeConsent(asked: Omit<RecipeConsentRequest, 'id'>): Promise<boolean> {
  const id = `recipe_consent_${crypto.randomUUID()}`
  return new Promise((answer) => {
    answers.set(id, answer)
    store.set({ pending: [...store.get().pending, { id, ...asked }] })
  })
}

export function answerRecipeConsent(id: string, accepted: boolean): void {
  const answer = answers.get(id)
  if (!answer) return
  answers.delete(id)
  store.set({ pending: store.get().pending.filter((request) => request.id !== id) })
  answer(accepted)
}

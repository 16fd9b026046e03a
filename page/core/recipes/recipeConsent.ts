import type { Recipe } from '../../../protocol/records/recipes'

/** A recipe that the user is to accept or refuse before it runs. */
export interface RecipeConsentRequest {
  id: string
  recipe: Recipe
  hasSecurityWarnings: boolean
}

const answers = new Map<string, (accepted: boolean) => void>()
let pending: readonly RecipeConsentRequest[] = []
const subscribers = new Set<() => void>()

/** Oldest first; the same list until it changes. */
export const getPendingRecipeConsentRequests = () => pending

export function subscribeRecipeConsentRequests(onChange: () => void): () => void {
  subscribers.add(onChange)
  return () => {
    subscribers.delete(onChange)
  }
}

function publish(requests: readonly RecipeConsentRequest[]): void {
  pending = requests
  for (const subscriber of subscribers) subscriber()
}

/** Waits for the user, however long that takes. */
export function requestRecipeConsent(asked: Omit<RecipeConsentRequest, 'id'>): Promise<boolean> {
  const id = `recipe_consent_${crypto.randomUUID()}`
  return new Promise((answer) => {
    answers.set(id, answer)
    publish([...pending, { id, ...asked }])
  })
}

export function answerRecipeConsent(id: string, accepted: boolean): void {
  const answer = answers.get(id)
  if (!answer) return
  answers.delete(id)
  publish(pending.filter((request) => request.id !== id))
  answer(accepted)
}

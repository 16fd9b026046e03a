/*
 * Connects the store of pending consent requests to the warning dialog. The first request is
 * shown, the answer goes back under its id, and the changed list then brings up the next.
 */
import { useSyncExternalStore } from 'react'
import {
  answerRecipeConsent,
  getPendingRecipeConsentRequests,
  subscribeRecipeConsentRequests,
} from '../../core/recipes/recipeConsent'
import { RecipeWarningModal } from './RecipeWarningModal'

/** Asks the user about each recipe that waits to be trusted, one after the other. */
export function RecipeWarningModalHost() {
  const [request] = useSyncExternalStore(
    subscribeRecipeConsentRequests,
    getPendingRecipeConsentRequests,
  )
  if (!request) return null
  const { id, recipe, hasSecurityWarnings } = request
  // The key gives each request a new dialog instead of reusing the previous one.
  return (
    <RecipeWarningModal
      key={id}
      isOpen
      recipeDetails={recipe}
      hasSecurityWarnings={hasSecurityWarnings}
      onConfirm={() => answerRecipeConsent(id, true)}
      onCancel={() => answerRecipeConsent(id, false)}
    />
  )
}

import { useSyncExternalStore } from 'react'
import { useTurnToAsk } from '../../../core/consent/useTurnToAsk'
import {
  answerRecipeConsent,
  getPendingRecipeConsentRequests,
  subscribeRecipeConsentRequests,
} from '../../../core/recipes/pendingRecipeQuestions'
import { RecipeWarningModal } from './RecipeWarningModal'

/** Asks whether to trust each waiting recipe, one after the other. */
export function RecipeWarningModalHost() {
  const [request] = useSyncExternalStore(
    subscribeRecipeConsentRequests,
    getPendingRecipeConsentRequests,
  )
  const isAsking = useTurnToAsk(request !== undefined)
  if (!request || !isAsking) return null
  const { id, recipe, hasSecurityWarnings, isFromLink } = request
  return (
    <RecipeWarningModal
      key={id}
      isOpen
      recipeDetails={recipe}
      hasSecurityWarnings={hasSecurityWarnings}
      isFromLink={isFromLink}
      onConfirm={() => answerRecipeConsent(id, true)}
      onCancel={() => answerRecipeConsent(id, false)}
    />
  )
}

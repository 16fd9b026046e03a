/*
 * Requests a deeplink whenever the recipe changes and stores the answer together with its recipe.
 * Recipes are compared by identity, so the caller must keep the same object between renders, or
 * each new one starts another request. After a failure, a new connection raises attempt, which
 * runs the request again.
 */
import { useEffect, useEffectEvent, useReducer, useState } from 'react'
import type { RecipeDraft } from '../../../../protocol/records/recipes'
import { subscribeAcpConnected } from '../../../core/acp/connection'
import { recipeToDeeplink } from '../../../core/recipes/recipeLinks'

interface Answer {
  recipe: RecipeDraft
  /** Undefined when the backend failed to create the link. */
  link?: string
}

/** Creates the link to a recipe and drops stale responses for earlier versions. */
export function useRecipeLink(recipe?: RecipeDraft) {
  const [answer, setAnswer] = useState<Answer>()
  const [attempt, tryAgain] = useReducer((count: number) => count + 1, 0)
  const hasFailed = answer !== undefined && answer.recipe === recipe && answer.link === undefined
  const onConnected = useEffectEvent(() => hasFailed && tryAgain())
  useEffect(() => subscribeAcpConnected(() => onConnected()), [])

  useEffect(() => {
    if (!recipe) return
    // Cleanup clears this flag for its own request, so a slow answer can't overwrite a newer one.
    let isNewest = true
    const show = (link?: string) => isNewest && setAnswer({ recipe, link })
    recipeToDeeplink(recipe).then(show, (error) => {
      console.error('Failed to generate deeplink:', error)
      show()
    })
    return () => {
      isNewest = false
    }
  }, [recipe, attempt])

  const isGenerating = recipe !== undefined && answer?.recipe !== recipe
  return { isGenerating, hasFailed, link: isGenerating ? undefined : answer?.link }
}

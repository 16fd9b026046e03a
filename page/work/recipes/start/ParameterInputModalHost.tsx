import { useSyncExternalStore } from 'react'
import {
  cancelRecipeParameterRequest,
  getPendingRecipeParameterRequests,
  noteTypedRecipeParameters,
  submitRecipeParameters,
  subscribeRecipeParameterRequests,
} from '../../../core/agentRequests/recipeParameters'
import { useTurnToAsk } from '../../../core/consent/useTurnToAsk'
import { ParameterInputModal } from './ParameterInputModal'

/** Asks for the parameters of each waiting recipe, one after the other. */
export function ParameterInputModalHost() {
  const [request] = useSyncExternalStore(
    subscribeRecipeParameterRequests,
    getPendingRecipeParameterRequests,
  )
  const isAsking = useTurnToAsk(request !== undefined)
  if (!request || !isAsking) return null
  const { id, parameters, initialValues, typedValues } = request
  return (
    <ParameterInputModal
      key={id}
      parameters={parameters}
      initialValues={initialValues}
      typedValues={typedValues}
      onChange={(values) => noteTypedRecipeParameters(id, values)}
      onSubmit={(values) => submitRecipeParameters(id, values)}
      onClose={() => cancelRecipeParameterRequest(id)}
    />
  )
}

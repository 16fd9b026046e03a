import type {
  RecipeParamsResponse_unstable,
  RequestRecipeParams_unstable,
} from '../../../protocol/messages'
import type { RecipeParameter } from '../../../protocol/records/recipes'
import { createStore } from '../store'
import {
  activateScope,
  configuredValues,
  consumeScope,
  isActiveScope,
} from './recipeParameterScope'

/** A recipe that waits for the user to fill in its parameters. */
export interface RecipeParametersRequest {
  id: string
  sessionId: string
  parameters: RecipeParameter[]
  initialValues: Record<string, string>
}

interface Pending {
  record: RecipeParametersRequest
  usesConfiguredParameters: boolean
  answer(response: RecipeParamsResponse_unstable): void
}

const pending = new Map<string, Pending>()
const store = createStore<{ records: readonly RecipeParametersRequest[] }>({ records: [] })

export const getPendingRecipeParameterRequests = () => store.get().records
export const subscribeRecipeParameterRequests = store.subscribe

function publish(): void {
  store.set({ records: Array.from(pending.values(), ({ record }) => record) })
}

export function handleRecipeParametersRequest(
  request: RequestRecipeParams_unstable,
): Promise<RecipeParamsResponse_unstable> {
  const values = configuredValues(request)
  const record = {
    id: `acp_recipe_params_${crypto.randomUUID()}`,
    sessionId: request.sessionId,
    parameters: request.parameters,
    initialValues: values ?? {},
  }
  return new Promise((answer) => {
    pending.set(record.id, { record, usesConfiguredParameters: values !== undefined, answer })
    publish()
  })
}

/** False when the request has been answered before. */
export const submitRecipeParameters = (id: string, values: Record<string, string>): boolean =>
  finish(id, { action: 'submit', values })

export function cancelRecipeParameterRequest(id: string): void {
  finish(id, { action: 'cancel' })
}

function finish(id: string, response: RecipeParamsResponse_unstable): boolean {
  const request = pending.get(id)
  if (!request) return false
  pending.delete(id)
  if (request.usesConfiguredParameters) withdrawConfiguredValues()
  publish()
  request.answer(response)
  return true
}

/**
 * Lets the window's configured values fill in a form of the session that is created next. Its
 * creator sends the id to the backend, and calls `finish` when the creation has ended either way.
 */
export function beginRecipeParameterScope(): { id: string; finish: () => void } | undefined {
  const id = activateScope()
  if (!id) return undefined
  return {
    id,
    finish() {
      if (isActiveScope(id) && withdrawConfiguredValues()) publish()
    },
  }
}

/** Tells whether a waiting form lost its values. */
function withdrawConfiguredValues(): boolean {
  consumeScope()
  let changed = false
  for (const request of pending.values()) {
    if (!request.usesConfiguredParameters) continue
    request.usesConfiguredParameters = false
    request.record = { ...request.record, initialValues: {} }
    changed = true
  }
  return changed
}

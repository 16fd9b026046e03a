import type {
  RecipeParamsResponse_unstable,
  RequestRecipeParams_unstable,
} from '../../../protocol/fromBackend'
import type { RecipeParameter } from '../../../protocol/records/recipes'
import { createStore } from '../store'
import { isTakenBack } from './isTakenBack'
import {
  activateScope,
  configuredValues,
  consumeScope,
  isActiveScope,
} from './recipeParameterScope'

/** A request to fill in the parameters of a recipe. */
export interface RecipeParametersRequest {
  id: string
  sessionId: string
  parameters: RecipeParameter[]
  initialValues: Record<string, string>
  /** Values restored from an identical form whose connection was lost. */
  typedValues?: Record<string, string>
}

interface Pending {
  record: RecipeParametersRequest
  typedValues?: Record<string, string>
  usesConfiguredParameters: boolean
  answer(response: RecipeParamsResponse_unstable): void
}

const pending = new Map<string, Pending>()
/**
 * Values typed into forms whose connection was lost, by the form's parameters. The session is
 * created again after the reconnect, and its form restores them.
 */
const interrupted = new Map<
  string,
  Pick<RecipeParametersRequest, 'initialValues' | 'typedValues'>
>()
const store = createStore<{ records: readonly RecipeParametersRequest[] }>({ records: [] })

export const getPendingRecipeParameterRequests = () => store.get().records
export const subscribeRecipeParameterRequests = store.subscribe

function publish(): void {
  store.set({ records: Array.from(pending.values(), ({ record }) => record) })
}

/**
 * Shows the recipe's form and resolves with the user's response. The signal is aborted when the
 * backend no longer waits for it.
 */
export function handleRecipeParametersRequest(
  request: RequestRecipeParams_unstable,
  signal?: AbortSignal,
): Promise<RecipeParamsResponse_unstable> {
  const values = configuredValues(request)
  const form = JSON.stringify([request.parameterScopeId, request.parameters])
  const record: RecipeParametersRequest = {
    id: `acp_recipe_params_${crypto.randomUUID()}`,
    sessionId: request.sessionId,
    parameters: request.parameters,
    initialValues: values ?? {},
    ...interrupted.get(form),
  }
  interrupted.delete(form)
  return new Promise((answer) => {
    const usesConfiguredParameters = values !== undefined
    const { typedValues } = record
    pending.set(record.id, { record, typedValues, usesConfiguredParameters, answer })
    publish()
    signal?.addEventListener('abort', () => {
      const request = pending.get(record.id)
      if (request && !isTakenBack(signal)) {
        const { typedValues, record } = request
        interrupted.set(form, { initialValues: record.initialValues, typedValues })
      }
      finish(record.id, { action: 'cancel' })
    })
  })
}

export function noteTypedRecipeParameters(id: string, typedValues: Record<string, string>): void {
  const request = pending.get(id)
  if (request) request.typedValues = typedValues
}

/** Returns false if the request was already answered. */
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
 * Lets the window's configured values prefill a form of the next session. The caller sends the id
 * to the backend and calls `finish` when the session was created or failed.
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

/** Removes the configured values from open forms. Returns whether any form had them. */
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

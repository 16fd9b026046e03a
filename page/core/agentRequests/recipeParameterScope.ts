import type { RequestRecipeParams_unstable } from '../../../protocol/fromBackend'

type Values = Record<string, string>

/** Recipe parameters from the link that opened this window. They prefill one recipe form, once. */
type Scope =
  | { state: 'uninitialized' | 'consumed' }
  | { state: 'active'; id: string; values: Values; sessionId?: string }

let scope: Scope = { state: 'uninitialized' }

/** Returns the new scope's id; undefined if there are no values or they were already used. */
export function activateScope(): string | undefined {
  if (scope.state !== 'uninitialized') return undefined
  const values = appConfig.get('recipeParameters') ?? {}
  if (Object.keys(values).length === 0) {
    scope = { state: 'consumed' }
    return undefined
  }
  const id = `configured_recipe_parameters_${crypto.randomUUID()}`
  scope = { state: 'active', id, values: { ...values } }
  return id
}

export const isActiveScope = (id: string) => scope.state === 'active' && scope.id === id

export function consumeScope(): void {
  if (scope.state === 'active') scope = { state: 'consumed' }
}

/**
 * Returns the values for a request and binds the scope to the first session that asks. Excludes
 * files, which the user must always choose.
 */
export function configuredValues(request: RequestRecipeParams_unstable): Values | undefined {
  if (scope.state !== 'active' || request.parameterScopeId !== scope.id) return undefined
  scope.sessionId ??= request.sessionId
  if (scope.sessionId !== request.sessionId) return undefined
  const files = new Set(
    request.parameters.filter((p) => p.input_type === 'file').map((parameter) => parameter.key),
  )
  return Object.fromEntries(Object.entries(scope.values).filter(([key]) => !files.has(key)))
}

import { isRecord } from './isRecord'

/** The code by which the backend says that its provider needs the user to sign in. */
const authenticationRequired = -32000

/** An error as thrown, and the one that it may carry in its `error` member. */
const layersOf = (error: unknown) => (isRecord(error) ? [error, error.error].filter(isRecord) : [])

const findText = (error: unknown, member: 'data' | 'message') =>
  layersOf(error)
    .map((layer) => layer[member])
    // An empty one would hide that something has failed.
    .find((value): value is string => typeof value === 'string' && value !== '')

export function getErrorMessage(error: unknown, fallback?: string): string {
  const data = findText(error, 'data')
  if (data !== undefined) return data
  if (error instanceof Error) return error.message
  return isRecord(error) && 'message' in error ? String(error.message) : (fallback ?? String(error))
}

/** What a screen tells the user about a failure. */
export const getUserFacingErrorText = (error: unknown): string =>
  layersOf(error).some(({ code }) => code === authenticationRequired)
    ? 'Sign in to your provider, then try again.'
    : getErrorMessage(error)

/** Everything there is to know about a failure, for logs and reports. */
export function formatErrorDetail(error: unknown): string {
  if (error instanceof Error) {
    const summary = `${error.name}: ${error.message}`
    return error.stack ? `${summary}\n${error.stack}` : summary
  }
  if (typeof error !== 'object' || error === null) return String(error)
  try {
    return JSON.stringify(error, null, 2)
  } catch {
    return String(error)
  }
}

/** An exception that says what the backend said. */
export function toAcpError(error: unknown, fallback: string): Error {
  const text = findText(error, 'data') ?? findText(error, 'message')
  if (text !== undefined) return new Error(text, { cause: error })
  return error instanceof Error ? error : new Error(fallback, { cause: error })
}

export const isSessionGoneError = (error: unknown): boolean =>
  getUserFacingErrorText(error).includes('SESSION_GONE')

function findReason(error: unknown, reason: string) {
  for (const { message, data } of layersOf(error))
    if (typeof message === 'string' && isRecord(data) && data.reason === reason)
      return { message, data }
  return undefined
}

/** The provider's account is used up; `url` is where to fill it. */
export function getCreditsExhaustedInfo(
  error: unknown,
): { message: string; url?: string } | undefined {
  const found = findReason(error, 'credits_exhausted')
  if (!found) return undefined
  const { url } = found.data
  return { message: found.message, url: typeof url === 'string' ? url : undefined }
}

export const isRecipeParamsCancelledError = (error: unknown): boolean =>
  findReason(error, 'recipe_params_cancelled') !== undefined

export class RecipeParameterScopesUnsupportedError extends Error {
  override name = 'RecipeParameterScopesUnsupportedError'

  constructor() {
    super(
      'The connected Qem server does not support securely scoped deeplink recipe parameters. Update the server and try again.',
    )
  }
}

export class RecipeDeclinedError extends Error {
  override name = 'RecipeDeclinedError'

  constructor() {
    super('Recipe was not trusted by the user')
  }
}

export const isRecipeDeclinedError = (error: unknown) => error instanceof RecipeDeclinedError

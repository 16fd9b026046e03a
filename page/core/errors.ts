import { isRecord } from './isRecord'

/** The backend's error code for "the provider needs the user to sign in". */
const authenticationRequired = -32000

/** The thrown error, followed by the one in its `error` member if there is one. */
const layersOf = (error: unknown) => (isRecord(error) ? [error, error.error].filter(isRecord) : [])

const findText = (error: unknown, member: 'data' | 'message') =>
  layersOf(error)
    .map((layer) => layer[member])
    // Empty texts are skipped, as they would hide that something has failed.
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

/** Turns whatever was thrown into an exception with the backend's own text. */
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

/** Undefined for other errors. `url` is where the user can buy more credits. */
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

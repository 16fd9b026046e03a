/** Chromium's numbers for network errors. */
const numbers: Record<string, number> = {
  ERR_FAILED: -2,
  ERR_ABORTED: -3,
  ERR_FILE_NOT_FOUND: -6,
  ERR_CONNECTION_RESET: -101,
  ERR_CONNECTION_REFUSED: -102,
  ERR_NAME_NOT_RESOLVED: -105,
  ERR_CONNECTION_TIMED_OUT: -118,
  ERR_CERT_COMMON_NAME_INVALID: -200,
  ERR_CERT_DATE_INVALID: -201,
  ERR_CERT_AUTHORITY_INVALID: -202,
}

const names: Record<string, string> = {
  ECONNRESET: 'ERR_CONNECTION_RESET',
  ECONNREFUSED: 'ERR_CONNECTION_REFUSED',
  ENOTFOUND: 'ERR_NAME_NOT_RESOLVED',
  EAI_AGAIN: 'ERR_NAME_NOT_RESOLVED',
  ETIMEDOUT: 'ERR_CONNECTION_TIMED_OUT',
  ERR_TLS_CERT_ALTNAME_INVALID: 'ERR_CERT_COMMON_NAME_INVALID',
  CERT_HAS_EXPIRED: 'ERR_CERT_DATE_INVALID',
}

export const netErrorNumber = (name: string): number => numbers[name] ?? -2

/** Translates Node's error code for a rejected certificate into Chromium's name. */
export const certificateErrorName = (code: string): string =>
  names[code] ?? 'ERR_CERT_AUTHORITY_INVALID'

/** Converts a network error from Node into Chromium's wording. */
export function toNetError(error: unknown): Error {
  const code = error instanceof Error && 'code' in error ? String(error.code) : ''
  const message = error instanceof Error ? error.message : String(error)
  if (message.startsWith('net::')) return new Error(message)
  return new Error(`net::${names[code] ?? 'ERR_FAILED'}`, { cause: error })
}

/** Whether this is a system error with the given code, such as "ENOENT". */
export function hasCode(error: unknown, code: string): boolean {
  return error instanceof Error && 'code' in error && error.code === code
}

/** Error message for users and logs. */
export const errorText = (error: unknown): string =>
  error instanceof Error ? error.message : String(error)

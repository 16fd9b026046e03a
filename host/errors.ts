/** Whether the operating system failed with this code, such as "ENOENT". */
export function hasCode(error: unknown, code: string): boolean {
  return error instanceof Error && 'code' in error && error.code === code
}

/** What went wrong, as the sentence that users and logs get. */
export const errorText = (error: unknown): string =>
  error instanceof Error ? error.message : String(error)

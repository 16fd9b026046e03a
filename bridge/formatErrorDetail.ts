/** The error with its name and stack, or as JSON, for logs and reports. */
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

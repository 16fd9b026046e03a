/** Puts a readable text in front of raw network errors such as "net::ERR_NAME_NOT_RESOLVED". */
export const describeNetworkError = (error: string, what: string) =>
  error.startsWith('net::') ? `${what}: ${error}` : error

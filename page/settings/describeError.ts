/** What the runtime's network says, such as "net::ERR_NAME_NOT_RESOLVED", is no sentence for people. */
export const describeError = (error: string, what: string) =>
  error.startsWith('net::') ? `${what}: ${error}` : error

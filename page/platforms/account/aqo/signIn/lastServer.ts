const storageKey = 'qem.aqo.lastServer'

/** Where the user has been signed in last; empty when nobody knows. */
export function readLastServer(): string {
  try {
    return localStorage.getItem(storageKey) ?? ''
  } catch {
    return ''
  }
}

export function rememberServer(server: string): void {
  try {
    localStorage.setItem(storageKey, server)
  } catch {
    // Then it has to be typed again.
  }
}

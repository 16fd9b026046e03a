const storageKey = 'qem.aqo.lastServer'

/** Server of the last sign-in; empty when unknown. */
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
    // Without storage the user has to type the address again.
  }
}

import * as buildSettings from '../../../../../bridge/buildSettings'

const storageKey = 'qem.aqo.lastServer'

/** Server for a new sign-in: that of the last one, else the platform's own. */
export function suggestServer(): string {
  try {
    return localStorage.getItem(storageKey) || buildSettings.platformUrl
  } catch {
    return buildSettings.platformUrl
  }
}

export function rememberServer(server: string): void {
  try {
    localStorage.setItem(storageKey, server)
  } catch {
    // Without storage the user has to type the address again.
  }
}

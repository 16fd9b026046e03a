import * as buildSettings from '../../../../bridge/buildSettings'

/**
 * Origin of a server's web pages. People type its address with or without a scheme; an invalid one
 * falls back on the platform's own server.
 */
export function toOrigin(server: string): string {
  const typed = server.trim()
  const address = /^https?:\/\//i.test(typed) ? typed : `https://${typed}`
  return new URL(URL.canParse(address) ? address : buildSettings.platformUrl).origin
}

/** Opens a page in the user's browser. A failure is only logged. */
export function openPage(address: string): void {
  hostBridge.openExternal(address).catch((error) => console.warn(`${address} stays shut:`, error))
}

/** Page with a poster by which the user can invite partners. */
export const invitePosterUrl = (server: string): string => `${toOrigin(server)}/invite-poster?tpl=3`

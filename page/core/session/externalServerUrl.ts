/** Base URL of a server, from an address that the user typed or copied from the browser. */
export function normalizeExternalServerUrl(text: string): string | undefined {
  const typed = text.trim()
  if (!typed) return undefined
  const address = /^https?:\/\//i.test(typed) ? typed : `http://${typed}`
  if (!URL.canParse(address)) return undefined
  const { origin, pathname } = new URL(address)
  return origin + pathname.replace(/\/+$/, '').replace(/\/+(qem|desk)$/i, '')
}

/** The server that an address leads to. Throws for a text that is no address. */
export const aqoOrigin = (address: string): string => new URL(address.trim()).origin

/** Where the server takes calls, whichever of its pages is named. */
export function aqoApiUrl(address: string): string {
  const url = address.trim()
  return /\/api\/?$/.test(new URL(url).pathname) ? url.replace(/\/+$/, '') : `${aqoOrigin(url)}/api`
}

/** What people call the server; a text that is no address stays as it is. */
export const aqoHostLabel = (address: string): string =>
  URL.canParse(address) ? new URL(address).host : address

/** Origin of the server that an address leads to. Throws for a text that is no address. */
export const aqoOrigin = (address: string): string => new URL(address.trim()).origin

/** Address of the server's API, from the address of any of its pages. */
export function aqoApiUrl(address: string): string {
  const url = address.trim()
  return /\/api\/?$/.test(new URL(url).pathname) ? url.replace(/\/+$/, '') : `${aqoOrigin(url)}/api`
}

/** Host name of a server for display. A text that is no address stays as it is. */
export const aqoHostLabel = (address: string): string =>
  URL.canParse(address) ? new URL(address).host : address

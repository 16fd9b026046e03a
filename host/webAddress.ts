/** What a text names on the web; nothing when it is no address there. */
export function webAddress(text: string): URL | undefined {
  const url = URL.canParse(text) ? new URL(text) : undefined
  return url && /^https?:$/.test(url.protocol) ? url : undefined
}

/** An address to which a path can be added. */
export const withoutTrailingSlashes = (address: string): string => address.replace(/\/+$/, '')

/** A part of an address without its percent escapes; as it stands where those are broken. */
export function decodePart(text: string): string {
  try {
    return decodeURIComponent(text)
  } catch {
    return text
  }
}

/** Parses an `http:` or `https:` address; undefined for anything else. */
export function webAddress(text: string): URL | undefined {
  const url = URL.canParse(text) ? new URL(text) : undefined
  return url && /^https?:$/.test(url.protocol) ? url : undefined
}

/** Prepares an address for appending a path. */
export const withoutTrailingSlashes = (address: string): string => address.replace(/\/+$/, '')

/** Decodes percent escapes. Returns the text unchanged when they are invalid. */
export function decodePart(text: string): string {
  try {
    return decodeURIComponent(text)
  } catch {
    return text
  }
}

/**
 * Decodes a file that will be written back. Throws on invalid UTF-8, which would otherwise be
 * replaced by question marks for good.
 */
export const decodeText = (bytes: Uint8Array): string =>
  new TextDecoder('utf-8', { fatal: true, ignoreBOM: true }).decode(bytes)

/**
 * The text of a file that is to be written back. Bytes that are no UTF-8 throw: they would come
 * back as question marks.
 */
export const decodeText = (bytes: Uint8Array): string =>
  new TextDecoder('utf-8', { fatal: true, ignoreBOM: true }).decode(bytes)

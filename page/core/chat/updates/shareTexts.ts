import { isRecord } from '../../isRecord'

/**
 * Backends send the output of a command twice, as content and as raw output. Reusing the content's
 * string in the raw output saves the memory of a second copy.
 */
export function shareTexts(rawOutput: unknown, texts: readonly string[]): unknown {
  const share = (value: unknown) => texts.find((text) => text === value) ?? value
  if (!isRecord(rawOutput)) return share(rawOutput)
  return Object.fromEntries(Object.entries(rawOutput).map(([key, value]) => [key, share(value)]))
}

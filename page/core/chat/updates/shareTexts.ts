import { isRecord } from '../../isRecord'

/**
 * Backends send what a command has printed twice, in the content and in the raw output. The raw
 * output then gets the content's own string, or each long text would take its memory twice.
 */
export function shareTexts(rawOutput: unknown, texts: readonly string[]): unknown {
  const share = (value: unknown) => texts.find((text) => text === value) ?? value
  if (!isRecord(rawOutput)) return share(rawOutput)
  return Object.fromEntries(Object.entries(rawOutput).map(([key, value]) => [key, share(value)]))
}

import { cut } from '../../../core/shorten'

const hugeLength = 10_000
const headLength = 2_000

/** Ends code whose end was cut off, since only whole code is shown as such. */
function endCode(text: string): string {
  const fences = text.match(/^[ \t]*`{3,}(?=[^`\n]*$)/gm) ?? []
  return fences.length % 2 ? `${text.trimEnd()}\n${fences.at(-1)}` : text
}

/**
 * Returns the first lines of a very long text, or its first part if the lines are long too.
 * Undefined for texts that are shown in full.
 */
export function cutLongMessage(text: string): string | undefined {
  if (text.length <= hugeLength) return undefined
  const end = text.lastIndexOf('\n', headLength) + 1
  return endCode(cut(text, end > headLength / 2 ? end : headLength))
}

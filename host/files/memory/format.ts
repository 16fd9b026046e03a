import type { MemoryEntry } from '../../../bridge/records/files'

/** A category file: entries between blank lines, each perhaps with a first line "# tag tag". */
export function parseEntries(text: string): MemoryEntry[] {
  return text
    .replaceAll('\r\n', '\n')
    .split('\n\n')
    .map((piece) => piece.trim())
    .filter(Boolean)
    .map(parseEntry)
}

function parseEntry(piece: string): MemoryEntry {
  const [first = '', ...rest] = piece.split('\n')
  // A line that stands alone is the text itself: no entry is without one.
  if (!first.startsWith('#') || rest.length === 0) return { tags: [], data: piece }
  return { tags: words(first.slice(1)), data: rest.join('\n').trim() }
}

export function formatEntries(entries: readonly MemoryEntry[]): string {
  return entries.map((entry) => `${formatEntry(entry)}\n\n`).join('')
}

function formatEntry({ tags, data }: MemoryEntry): string {
  const text = withoutBlankLines(data)
  // Without a line of tags before it, a text's own "#" would be taken for one.
  return tags.length > 0 || text.startsWith('#') ? `# ${tags.join(' ')}\n${text}` : text
}

/** A blank line would end the entry. */
const withoutBlankLines = (text: string) =>
  text
    .split(/\r?\n/)
    .filter((line) => line.trim() !== '')
    .join('\n')

export const words = (text: string): string[] => text.split(/\s+/).filter(Boolean)

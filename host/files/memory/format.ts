import type { MemoryEntry } from '../../../bridge/records/files'

/** Parses a category file: entries are separated by blank lines and may begin with "# tag tag". */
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
  // An entry needs text, so a single line is never taken for tags.
  if (!first.startsWith('#') || rest.length === 0) return { tags: [], data: piece }
  return { tags: words(first.slice(1)), data: rest.join('\n').trim() }
}

export function formatEntries(entries: readonly MemoryEntry[]): string {
  return entries.map((entry) => `${formatEntry(entry)}\n\n`).join('')
}

function formatEntry({ tags, data }: MemoryEntry): string {
  const text = withoutBlankLines(data)
  // Without an empty tag line, a text that begins with "#" would be read as tags.
  return tags.length > 0 || text.startsWith('#') ? `# ${tags.join(' ')}\n${text}` : text
}

/** A blank line would separate entries. */
const withoutBlankLines = (text: string) =>
  text
    .split(/\r?\n/)
    .filter((line) => line.trim() !== '')
    .join('\n')

export const words = (text: string): string[] => text.split(/\s+/).filter(Boolean)

import { inside, type TokenGroup } from './blocks'
import { normalizeLabel, type References } from './parser'

/** Link targets and footnotes, which blocks anywhere in the text can refer to. */
export interface Definitions {
  /** Link targets by label. Labels of footnotes start with "^". */
  references: References
  /** Contents of the footnotes by label. */
  notes: Readonly<Record<string, readonly TokenGroup[]>>
  /** Labels of the footnotes in the order of their references in the text. */
  mentions: readonly string[]
}

export const noDefinitions: Definitions = { references: {}, notes: {}, mentions: [] }

const noteReference = /\[(\^[^\s[\]]+)\]/g

/** Collects the definitions in these blocks. The parser has stored the link targets in `found`. */
export function definitionsIn(blocks: readonly TokenGroup[], found: References): Definitions {
  const references: References = {}
  const notes: Record<string, readonly TokenGroup[]> = {}
  const mentions: string[] = []
  for (const block of blocks) {
    const noteLabel = block[0]?.type === 'note_open' && block[0].meta?.label
    if (typeof noteLabel === 'string') notes[noteLabel] ??= inside(block)
    for (const { type, content, meta } of block) {
      if (type === 'reference_definition' && typeof meta?.label === 'string') {
        const reference = found[meta.label]
        if (reference) references[meta.label] = reference
      } else if (type === 'inline' && content.includes('[^')) {
        const labels = content.matchAll(noteReference)
        for (const [, label = ''] of labels) mentions.push(normalizeLabel(label))
      }
    }
  }
  const isEmpty = [references, notes, mentions].every((found) => Object.keys(found).length === 0)
  return isEmpty ? noDefinitions : { references, notes, mentions }
}

/** Merges definitions. The first definition of a label wins. */
export function joinDefinitions(first: Definitions, second: Definitions): Definitions {
  if (second === noDefinitions) return first
  if (first === noDefinitions) return second
  return {
    references: { ...second.references, ...first.references },
    notes: { ...second.notes, ...first.notes },
    mentions: [...first.mentions, ...second.mentions],
  }
}

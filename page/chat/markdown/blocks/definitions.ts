import { inside, type Stretch } from './blocks'
import { normalizeLabel, type References } from './parser'

/** What some blocks of a text say about others. */
export interface Definitions {
  /** Where the labels of links lead. Labels of footnotes start with "^". */
  references: References
  /** The contents of footnotes by their labels. */
  notes: Readonly<Record<string, readonly Stretch[]>>
  /** The labels of footnotes in the order in which the text refers to them. */
  mentions: readonly string[]
}

export const noDefinitions: Definitions = { references: {}, notes: {}, mentions: [] }

const noteReference = /\[(\^[^\s[\]]+)\]/g

/** What these blocks define. The parser has put the addresses into `found`. */
export function definitionsIn(blocks: readonly Stretch[], found: References): Definitions {
  const references: References = {}
  const notes: Record<string, readonly Stretch[]> = {}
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

/** Of two definitions of one label the first counts. */
export function joinDefinitions(first: Definitions, second: Definitions): Definitions {
  if (second === noDefinitions) return first
  if (first === noDefinitions) return second
  return {
    references: { ...second.references, ...first.references },
    notes: { ...second.notes, ...first.notes },
    mentions: [...first.mentions, ...second.mentions],
  }
}

/** The labels of the footnotes that the text refers to; the first one is number 1. */
export const numberedNotes = ({ notes, mentions }: Definitions) =>
  [...new Set(mentions)].filter((label) => notes[label])

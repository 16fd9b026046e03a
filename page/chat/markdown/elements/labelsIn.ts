import type { Stretch } from '../blocks/blocks'
import { normalizeLabel } from '../blocks/parser'

/** An escaped bracket begins no label. */
const bracketed = /\\.|\[((?:\\.|[^[\]\\])+)\]/g

/** Whatever in these tokens may be the label of a link that is defined elsewhere in the text. */
export const labelsIn = (tokens: Stretch): string[] =>
  tokens.flatMap(({ type, content }) =>
    type === 'inline' && content.includes('[')
      ? Array.from(content.matchAll(bracketed), ([, label]) => label ?? [])
          .flat()
          .map(normalizeLabel)
      : [],
  )

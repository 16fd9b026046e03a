import type { TokenGroup } from '../blocks/blocks'
import { normalizeLabel } from '../blocks/parser'

/** Matches text in brackets. Skips escaped characters, since `\[` doesn't begin a label. */
const bracketed = /\\.|\[((?:\\.|[^[\]\\])+)\]/g

/** Finds all possible labels of links whose target is defined elsewhere in the text. */
export const labelsIn = (tokens: TokenGroup): string[] =>
  tokens.flatMap(({ type, content }) =>
    type === 'inline' && content.includes('[')
      ? Array.from(content.matchAll(bracketed), ([, label]) => label ?? [])
          .flat()
          .map(normalizeLabel)
      : [],
  )

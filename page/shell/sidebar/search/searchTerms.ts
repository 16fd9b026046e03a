import { foldCase } from '../../../ui/foldCase'

/** Splits a query at blanks, commas and plus signs, both Latin and Chinese. */
const splitSearchTerms = (query: string): string[] =>
  query.split(/[\s\u3000,，、+]+/).filter(Boolean)

const longestTerms = 8
const shortIdeographs = /^[\u4e00-\u9fa5]{2,4}$/

/** Also splits short Chinese words into characters, as people leave out characters of names. */
export function expandSearchTerms(query: string): string[] {
  const terms = splitSearchTerms(query).flatMap((part) =>
    shortIdeographs.test(part) ? [...part] : [part],
  )
  return [...new Set(terms)].slice(0, longestTerms)
}

export const isSearch = (query: string): boolean => expandSearchTerms(query).length > 0

/**
 * 2 when the text contains every word of the query, 1 when it contains every term of the expanded
 * query, else 0.
 */
export function matchKeywordScore(text: string, query: string): 0 | 1 | 2 {
  const searched = foldCase(text)
  const hasAll = (terms: string[]) =>
    terms.length > 0 && terms.every((term) => searched.includes(foldCase(term)))
  if (hasAll(splitSearchTerms(query))) return 2
  return hasAll(expandSearchTerms(query)) ? 1 : 0
}

export const scoreOf = (fields: readonly string[], query: string) =>
  matchKeywordScore(fields.filter(Boolean).join(' '), query)

/** An empty query matches everything. */
export const matches = (fields: readonly string[], query: string): boolean =>
  !isSearch(query) || scoreOf(fields, query) > 0

const escapeForPattern = (text: string) => text.replace(/[\\^$.*+?()[\]{}|]/g, '\\$&')

/** Splits a text around the matches, so that every second piece is a match. */
export function splitAtMatches(text: string, query: string): string[] {
  const parts = splitSearchTerms(query).filter((part) => matchKeywordScore(text, part) === 2)
  const terms = parts.length > 0 ? parts : expandSearchTerms(query)
  if (terms.length === 0) return [text]
  // Longest first, so that a shorter term doesn't match a part of a longer one.
  const found = terms.toSorted((a, b) => b.length - a.length).map(escapeForPattern)
  return text.split(new RegExp(`(${found.join('|')})`, 'gi'))
}

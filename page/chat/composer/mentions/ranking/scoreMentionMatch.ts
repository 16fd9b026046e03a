import { foldCase } from '../../../../ui/foldCase'

/** Windows accepts both slashes in a path. */
const simplify = (text: string) => foldCase(text).replaceAll('\\', '/')

/**
 * Fuzzy match: -1 unless the text contains the query's characters in order. Adjacent characters and
 * those at the start of a word or path segment score higher.
 */
export function scoreMentionMatch(query: string, text: string): number {
  const wanted = simplify(query)
  const searched = simplify(text)
  let found = 0
  let run = 0
  let score = 0
  for (let index = 0; index < searched.length && found < wanted.length; index++) {
    if (searched[index] !== wanted[found]) {
      run = 0
      continue
    }
    found++
    run++
    const before = searched[index - 1]
    score += 3 * run
    if (before === undefined || '/_-.'.includes(before)) score += 10
    if (before === '/') score += 15
  }
  if (found < wanted.length) return -1

  score -= 0.05 * text.length
  if (searched.includes(wanted)) score += 20
  if (searched.slice(searched.lastIndexOf('/') + 1).includes(wanted)) score += 25
  return score
}

/**
 * A long list, split into pages so that appending costs the same however long the list is: full
 * pages are never copied.
 */
export type Pages<Part> = readonly (readonly Part[])[]

const pageLength = 32

export function withMore<Part>(pages: Pages<Part>, more: readonly Part[]): Pages<Part> {
  if (more.length === 0) return pages
  const last = pages.at(-1) ?? []
  const isFull = last.length === pageLength
  const result = isFull ? [...pages] : pages.slice(0, -1)
  const rest = isFull ? more : [...last, ...more]
  for (let start = 0; start < rest.length; start += pageLength) {
    result.push(rest.slice(start, start + pageLength))
  }
  return result
}

export function withoutLast<Part>(pages: Pages<Part>): Pages<Part> {
  const rest = pages.at(-1)?.slice(0, -1) ?? []
  return rest.length > 0 ? [...pages.slice(0, -1), rest] : pages.slice(0, -1)
}

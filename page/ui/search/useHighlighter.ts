import { type RefObject, useEffect, useRef, useState } from 'react'
import { SearchHighlighter, type SearchResults } from './searchHighlighter'
import { highlightDelayMs } from './whenToSearch'

export interface SearchRequest {
  term: string
  caseSensitive: boolean
}

function findScroller(content: Element): Element | undefined {
  const viewport = '[data-radix-scroll-area-viewport]'
  const marked = content.closest('[data-search-scroll-area]')
  return (marked?.querySelector(viewport) ?? marked ?? content.closest(viewport)) || undefined
}

/** Highlights the matches of a search request in an element. An empty term removes them. */
export function useHighlighter(
  contentRef: RefObject<Element | null>,
  { term, caseSensitive }: SearchRequest,
  scrollerRef?: RefObject<Element | null>,
) {
  const [results, setResults] = useState<SearchResults>()
  const highlighter = useRef<SearchHighlighter>(undefined)
  const isSearching = term.trim() !== ''

  useEffect(() => {
    const content = contentRef.current
    if (!isSearching || !content) return
    const scroller = scrollerRef?.current ?? findScroller(content)
    const current = new SearchHighlighter(content, scroller, setResults)
    highlighter.current = current
    return () => current.destroy()
  }, [isSearching, contentRef, scrollerRef])

  useEffect(() => {
    if (!isSearching) return
    const timer = setTimeout(
      () => highlighter.current?.highlight(term, caseSensitive),
      highlightDelayMs,
    )
    return () => clearTimeout(timer)
  }, [isSearching, term, caseSensitive])

  return {
    results,
    /** Moves to the next or the previous match. */
    step(by: 1 | -1) {
      if (results) highlighter.current?.setCurrentMatch(results.currentIndex - 1 + by)
    },
  }
}

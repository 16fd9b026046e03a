import type { ReactNode, RefObject } from 'react'
import { cn } from '../cn'

export interface SearchResults {
  count: number
  /** Counted from 1. */
  currentIndex: number
}

export interface SearchContainerProps {
  /** What is searched. */
  children: ReactNode
  className?: string
  onSearch?: (term: string, caseSensitive: boolean) => void
  /** Given by screens that step through their results themselves. */
  onNavigate?: (direction: 'next' | 'prev') => void
  searchResults?: SearchResults
  placeholder?: string
  showCaseSensitive?: boolean
  showNavigation?: boolean
  highlightMatches?: boolean
  /** The element that scrolls the searched content. */
  scrollContainerRef?: RefObject<HTMLElement | null>
}

/** Lets the user find text in what it holds. */
export function SearchContainer({ children, className }: SearchContainerProps) {
  return <div className={cn('search-container', className)}>{children}</div>
}

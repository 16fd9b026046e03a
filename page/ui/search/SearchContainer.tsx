import { createContext, type ReactNode, type RefObject, useRef, useState } from 'react'
import { cn } from '../cn'
import { rememberPlace } from '../keepFocus'
import { SearchBar } from './SearchBar'
import type { SearchResults } from './searchHighlighter'
import { useFindCommands } from './useFindCommands'
import { type SearchRequest, useHighlighter } from './useHighlighter'

interface SearchContainerProps {
  /** The content to search. */
  children: ReactNode
  className?: string
  /** Called for every search, and with an empty term when the search closes. */
  onSearch?: (term: string, caseSensitive: boolean) => void
  /** Set by screens that step through their results themselves. */
  onNavigate?: (direction: 'next' | 'prev') => void
  searchResults?: SearchResults
  /** Term that the search starts with, such as the one of an earlier visit. */
  initialTerm?: string
  placeholder?: string
  showCaseSensitive?: boolean
  showNavigation?: boolean
  /** False for screens that only need the term. */
  highlightMatches?: boolean
  /** The element that scrolls the searched content. */
  scrollContainerRef?: RefObject<HTMLElement | null>
}

/**
 * True while the search is open. Lists that render only their visible part must then render all, so
 * that it can be found.
 */
export const IsSearching = createContext(false)

const noRequest: SearchRequest = { term: '', caseSensitive: false }

const isBehindDialog = (element: Element | null) => !!element?.closest('[aria-hidden=true]')

/** Adds a search bar that finds text in the children. */
export function SearchContainer(props: SearchContainerProps) {
  const { children, className, onSearch, onNavigate } = props
  const { initialTerm = '', highlightMatches = true } = props
  const content = useRef<HTMLDivElement>(null)
  const input = useRef<HTMLInputElement>(null)
  const giveBackFocus = useRef(() => {})
  const [isOpen, setIsOpen] = useState(initialTerm !== '')
  /** The initial term, until the search is closed. */
  const [firstTerm, setFirstTerm] = useState(initialTerm)
  const [selectedTerm, setSelectedTerm] = useState('')
  const [request, setRequest] = useState(noRequest)
  const { results, step } = useHighlighter(
    content,
    highlightMatches ? request : noRequest,
    props.scrollContainerRef,
  )

  function search(term: string, caseSensitive: boolean) {
    setRequest({ term, caseSensitive })
    onSearch?.(term, caseSensitive)
  }
  function navigate(direction: 'next' | 'prev') {
    if (onNavigate) onNavigate(direction)
    else step(direction === 'next' ? 1 : -1)
  }
  function close() {
    const hadFocus = input.current?.closest('search')?.contains(document.activeElement)
    setIsOpen(false)
    setFirstTerm('')
    search('', false)
    if (hadFocus) giveBackFocus.current()
  }

  useFindCommands(
    // The keys for these are the menu's, as users can change them.
    {
      handleFindCommand() {
        if (isOpen) {
          input.current?.focus()
          input.current?.select()
        } else if (!isBehindDialog(content.current)) {
          giveBackFocus.current = rememberPlace(document.activeElement)
          setIsOpen(true)
        }
      },
      handleFindNext: () => isOpen && navigate('next'),
      handleFindPrevious: () => isOpen && navigate('prev'),
      handleUseSelectionFind() {
        const selected = document.getSelection()?.toString().trim()
        if (selected) setSelectedTerm(selected)
      },
    },
  )

  return (
    <div className={cn('search-container', className)}>
      {isOpen && (
        <SearchBar
          onSearch={search}
          onClose={close}
          onNavigate={navigate}
          searchResults={props.searchResults ?? results}
          inputRef={input}
          initialSearchTerm={selectedTerm || firstTerm}
          placeholder={props.placeholder}
          showCaseSensitive={props.showCaseSensitive}
          showNavigation={props.showNavigation}
        />
      )}
      {/* `contents` removes the element's own box: the children lie in the container's layout. */}
      <div ref={content} className="contents">
        <IsSearching value={isOpen}>{children}</IsSearching>
      </div>
    </div>
  )
}

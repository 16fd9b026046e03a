import { Marks } from './Marks'
import { findNearby, scrollIntoMiddle } from './matchPlaces'
import { TextMatches } from './TextMatches'

export interface SearchResults {
  count: number
  /** Counted from 1. */
  currentIndex: number
}

/** Marks where a term stands in an element's text, and keeps up with the text as it changes. */
export class SearchHighlighter {
  private matches: TextMatches | undefined
  private currentIndex = 0
  private results: SearchResults | undefined
  private readonly marks = new Marks('search-match')
  private readonly currentMark = new Marks('search-match-current')

  private frame: number | undefined
  private readonly textChanges = new MutationObserver((changes) => {
    this.matches?.noteChanges(changes)
    this.frame ??= requestAnimationFrame(() => {
      this.frame = undefined
      this.update()
    })
  })
  private readonly sizeChanges = new ResizeObserver(() => this.update())

  constructor(
    private readonly content: Element,
    private readonly scroller: Element | undefined,
    private readonly onChange: (results: SearchResults | undefined) => void,
  ) {
    this.textChanges.observe(content, { childList: true, characterData: true, subtree: true })
    this.sizeChanges.observe(content.parentElement ?? content)
    scroller?.addEventListener('scroll', this.update, { passive: true })
  }

  /** The first match becomes the current one, and is scrolled to. */
  highlight(term: string, caseSensitive: boolean): void {
    this.matches = new TextMatches(this.content, term, caseSensitive)
    this.setCurrentMatch(0)
  }

  /** Goes on at the other end when the list has no such match. */
  setCurrentMatch(index: number): void {
    const list = this.readMatches()
    this.currentIndex = list.length && (index + list.length) % list.length
    const current = list[this.currentIndex]
    if (current && this.scroller) scrollIntoMiddle(current, this.scroller)
    this.show()
  }

  clearHighlights(): void {
    this.matches = undefined
    this.show()
  }

  destroy(): void {
    this.textChanges.disconnect()
    this.sizeChanges.disconnect()
    this.scroller?.removeEventListener('scroll', this.update)
    if (this.frame !== undefined) cancelAnimationFrame(this.frame)
    this.clearHighlights()
  }

  private readMatches() {
    this.matches?.refresh()
    return this.matches?.list ?? []
  }

  /** The match that the reader is at stays the current one, wherever in the list it stands now. */
  private readonly update = () => {
    const before = this.matches?.list[this.currentIndex]
    const list = this.readMatches()
    const index = list.findIndex(
      ({ text, start }) => text === before?.text && start === before.start,
    )
    if (index >= 0) this.currentIndex = index
    this.currentIndex = Math.min(this.currentIndex, Math.max(0, list.length - 1))
    this.show()
  }

  private show(): void {
    const { list = [] } = this.matches ?? {}
    const current = list[this.currentIndex]
    this.currentMark.show(current ? [current] : [])
    // Marks cost time whenever the page changes, and a long conversation may have thousands.
    this.marks.show(findNearby(list, this.content, this.scroller))

    const { results: before } = this
    this.results = current && { count: list.length, currentIndex: this.currentIndex + 1 }
    const isSame =
      before?.count === this.results?.count && before?.currentIndex === this.results?.currentIndex
    if (!isSame) this.onChange(this.results)
  }
}

import { Marks } from './marks'
import { findNearby, scrollIntoMiddle } from './matchPlaces'
import { TextMatches } from './textMatches'

export interface SearchResults {
  count: number
  /** 1 for the first match. */
  currentIndex: number
}

/** Highlights the matches of a term in an element, and updates them when the text changes. */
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

  /** Highlights the matches of a term and scrolls to the first one. */
  highlight(term: string, caseSensitive: boolean): void {
    this.matches = new TextMatches(this.content, term, caseSensitive)
    this.setCurrentMatch(0)
  }

  /** Makes a match the current one and scrolls to it. An index past either end wraps around. */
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

  /** Searches again and keeps the same current match, even if its index has changed. */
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
    // Highlights slow down every page change, and a long conversation may have thousands.
    this.marks.show(findNearby(list, this.content, this.scroller))

    const { results: before } = this
    this.results = current && { count: list.length, currentIndex: this.currentIndex + 1 }
    const isSame =
      before?.count === this.results?.count && before?.currentIndex === this.results?.currentIndex
    if (!isSame) this.onChange(this.results)
  }
}

export interface TextMatch {
  text: Text
  start: number
  end: number
}

const screenReaderOnly = '.sr-only, math'

const isVisible = ({ parentElement }: Text) =>
  !!parentElement?.checkVisibility({ opacityProperty: true, visibilityProperty: true }) &&
  !parentElement.closest(screenReaderOnly)

const isBefore = (node: Node, other: Node) => {
  const position = other.compareDocumentPosition(node)
  return (
    !(position & Node.DOCUMENT_POSITION_DISCONNECTED) &&
    !!(position & Node.DOCUMENT_POSITION_PRECEDING)
  )
}

function toPattern(term: string, caseSensitive: boolean): RegExp {
  const literal = term.replace(/[\\^$.*+?()[\]{}|/]/g, '\\$&')
  if (caseSensitive) return new RegExp(literal, 'gu')
  // Patterns know no other case of the Turkish letters "ı" and "İ". `foldCase` explains them.
  return new RegExp(literal.replace(/[iıİ]/gi, '[iıİ]'), 'giu')
}

/** Binary search for the first match that `isPast`. All matches after it must be past, too. */
export function findFirst(matches: readonly TextMatch[], isPast: (match: TextMatch) => boolean) {
  let low = 0
  let high = matches.length
  while (low < high) {
    const middle = (low + high) >> 1
    const match = matches[middle]
    if (match && isPast(match)) high = middle
    else low = middle + 1
  }
  return low
}

/**
 * The matches of a term in an element's text, in document order. `refresh` searches only from the
 * first change on, which is fast for conversations, as they grow at their end.
 */
export class TextMatches {
  readonly list: TextMatch[] = []
  private readonly pattern: RegExp
  /** First changed node; the matches before it are still valid. */
  private changedFrom: Node | undefined

  constructor(
    private readonly root: Element,
    term: string,
    caseSensitive: boolean,
  ) {
    this.pattern = toPattern(term, caseSensitive)
    this.changedFrom = root
    this.refresh()
  }

  noteChanges(changes: readonly MutationRecord[]): void {
    for (const { target, previousSibling } of changes) {
      const place =
        previousSibling && this.root.contains(previousSibling) ? previousSibling : target
      if (!this.root.contains(place)) continue
      const { changedFrom } = this
      if (!changedFrom?.isConnected || isBefore(place, changedFrom)) this.changedFrom = place
    }
  }

  refresh(): void {
    const from = this.changedFrom
    if (!from) return
    this.changedFrom = undefined
    this.list.length = findFirst(this.list, ({ text }) => !isBefore(text, from))
    const texts = document.createTreeWalker(this.root, NodeFilter.SHOW_TEXT)
    texts.currentNode = from
    let text = from instanceof Text ? from : texts.nextNode()
    for (; text instanceof Text; text = texts.nextNode()) this.read(text)
  }

  private read(text: Text): void {
    const { pattern, list } = this
    pattern.lastIndex = 0
    let found = pattern.exec(text.data)
    if (!found || !isVisible(text)) return
    for (; found; found = pattern.exec(text.data))
      list.push({ text, start: found.index, end: pattern.lastIndex })
  }
}

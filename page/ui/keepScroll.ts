interface Position {
  top: number
  /** Time at which the user left the page. */
  at: number
}

const positions = new Map<string, Position>()

/** Whoever comes back later begins at the top, where the newest entries are. */
const longestAbsenceMs = 10 * 60_000

const currentPage = () => location.hash.replace(/\?.*/, '')

/**
 * Ref callback for the content of a page's scroll area. A user who comes back from another page,
 * such as from a chat of the history, finds the list where they left it.
 */
export function keepScroll(content: HTMLElement | null) {
  const view = content?.closest('[data-radix-scroll-area-viewport]')
  if (!content || !view) return
  const page = currentPage()
  const { top, at } = positions.get(page) ?? { top: 0, at: 0 }
  const done = new AbortController()
  // The list can grow for a while until it reaches the position, or the user does something.
  const growth = new ResizeObserver(() => {
    if (done.signal.aborted) return
    view.scrollTop = top
    if (view.scrollTop >= top - 1) end()
  })
  function end() {
    positions.delete(page)
    done.abort()
  }
  if (top > 0 && Date.now() - at < longestAbsenceMs) {
    growth.observe(content)
    for (const action of ['wheel', 'pointerdown', 'keydown'])
      document.addEventListener(action, end, { signal: done.signal, capture: true, passive: true })
  }

  return () => {
    done.abort()
    growth.disconnect()
    // A new search shows a new list on the same page, which begins at its top.
    if (currentPage() !== page) positions.set(page, { top: view.scrollTop, at: Date.now() })
  }
}

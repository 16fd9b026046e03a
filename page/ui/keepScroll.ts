import { createPageMemory, currentPage } from './pageMemory'

const positions = createPageMemory<number>()

/**
 * Ref callback for the content of a page's scroll area. A user who comes back from another page,
 * such as from a chat of the history, finds the list where they left it.
 */
export function keepScroll(content: HTMLElement | null) {
  const view = content?.closest('[data-radix-scroll-area-viewport]')
  if (!content || !view) return
  const page = currentPage()
  const top = positions.recall(page) ?? 0
  const done = new AbortController()
  // The list can grow for a while until it reaches the position, or the user does something.
  const growth = new ResizeObserver(() => {
    if (done.signal.aborted) return
    view.scrollTop = top
    if (view.scrollTop >= top - 1) end()
  })
  function end() {
    positions.forget(page)
    done.abort()
  }
  if (top > 0) {
    growth.observe(content)
    for (const action of ['wheel', 'pointerdown', 'keydown'])
      document.addEventListener(action, end, { signal: done.signal, capture: true, passive: true })
  }

  return () => {
    done.abort()
    growth.disconnect()
    // A new search shows a new list on the same page, which begins at its top.
    if (currentPage() !== page) positions.keep(page, view.scrollTop)
  }
}

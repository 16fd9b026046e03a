import { type RefObject, useEffect } from 'react'
import { copySelected, getDrawnHtml, getDrawnText } from '../../messages/content/copiedContent'

/**
 * Copies paths in full, which are shown shortened, and formulas as TeX. Other text is left to the
 * browser.
 */
export function useWholePathsInCopies(messages: RefObject<HTMLElement | null>): void {
  useEffect(() => {
    function copy(event: ClipboardEvent) {
      const list = messages.current
      // An open dialog hides the messages, and its own text is meant.
      if (!list || list.closest('[aria-hidden=true]')) return
      const selected = copySelected(list)
      if (!selected?.querySelector('[data-path], .katex')) return
      event.preventDefault()
      event.clipboardData?.setData('text/plain', getDrawnText(selected, { isPart: true }))
      event.clipboardData?.setData('text/html', getDrawnHtml(selected))
    }
    // The event of "Select All" doesn't pass the messages: its target is the page's first element.
    document.addEventListener('copy', copy)
    return () => document.removeEventListener('copy', copy)
  }, [messages])
}

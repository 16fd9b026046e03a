import type { ClipboardEvent } from 'react'
import { copySelected, getDrawnHtml, getDrawnText } from '../../messages/content/copiedContent'

/**
 * Copies paths in full, which are shown shortened, and formulas as TeX. Other text is left to the
 * browser.
 */
export function copyWholePaths(event: ClipboardEvent<HTMLElement>) {
  const selected = copySelected(event.currentTarget)
  if (!selected?.querySelector('[data-path], .katex')) return
  event.preventDefault()
  event.clipboardData.setData('text/plain', getDrawnText(selected, { isPart: true }))
  event.clipboardData.setData('text/html', getDrawnHtml(selected))
}

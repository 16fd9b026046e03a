import { type RefObject, useEffect } from 'react'
import type { ScrollAreaHandle } from '../../ui/ScrollArea'

/** Part of the conversation's height that a key scrolls. The rest stays in view as a reference. */
const pageShare = 0.9

const directions: Partial<Record<string, number>> = { PageUp: -1, PageDown: 1 }

/** Lets Page Up and Page Down scroll the conversation while its text box has nothing to scroll. */
export function usePageKeys(
  inputRef: RefObject<HTMLElement | null>,
  scrollArea: RefObject<ScrollAreaHandle | null>,
) {
  useEffect(() => {
    const box = inputRef.current
    if (!box) return
    const onKeyDown = (event: KeyboardEvent) => {
      const direction = directions[event.key]
      const hasModifier = event.shiftKey || event.ctrlKey || event.altKey || event.metaKey
      const view = scrollArea.current?.viewportRef.current
      if (!direction || hasModifier || !view || box.scrollHeight > box.clientHeight) return
      event.preventDefault()
      const top = view.scrollTop + direction * pageShare * view.clientHeight
      scrollArea.current?.scrollToPosition({ top: Math.max(0, top) })
    }
    box.addEventListener('keydown', onKeyDown)
    return () => box.removeEventListener('keydown', onKeyDown)
  }, [inputRef, scrollArea])
}

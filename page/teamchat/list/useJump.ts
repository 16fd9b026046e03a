import { type RefObject, useCallback, useEffect, useRef, useState } from 'react'
import { gentleScroll } from '../../ui/reducedMotion'
import { colab } from '../client/colab'

const highlightMs = 800

/** Scrolls to a message, for which older ones may have to load, and highlights it for a moment. */
export function useJump(view: RefObject<HTMLElement | null>, onJump: (seq: number) => void) {
  const [highlighted, setHighlighted] = useState<number>()
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined)
  useEffect(() => () => clearTimeout(timer.current), [])

  const jump = useCallback(
    async (seq: number): Promise<boolean> => {
      if (!(await colab.messages.ensureSeqLoaded(seq))) return false
      onJump(seq)
      setHighlighted(seq)
      clearTimeout(timer.current)
      timer.current = setTimeout(() => setHighlighted(undefined), highlightMs)
      // Waits until newly loaded messages are rendered.
      requestAnimationFrame(() => {
        const row = view.current?.querySelector(`[data-seq="${seq}"]`)
        row?.scrollIntoView({ block: 'center', behavior: gentleScroll() })
      })
      return true
    },
    [view, onJump],
  )
  return { highlighted, jump }
}

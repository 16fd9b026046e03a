import { type RefObject, useCallback, useEffect, useRef, useState } from 'react'
import { gentleScroll } from '../../ui/prefersStill'
import { colab } from '../client/colab'

const highlightMs = 800

/** Leads the reader to a message, wherever in the group it is, and marks it for a moment. */
export function useJump(view: RefObject<HTMLElement | null>, onLeave: (seq: number) => void) {
  const [highlighted, setHighlighted] = useState<number>()
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined)
  useEffect(() => () => clearTimeout(timer.current), [])

  const jump = useCallback(
    async (seq: number): Promise<boolean> => {
      if (!(await colab.messages.ensureSeqLoaded(seq))) return false
      onLeave(seq)
      setHighlighted(seq)
      clearTimeout(timer.current)
      timer.current = setTimeout(() => setHighlighted(undefined), highlightMs)
      // What has just been loaded is drawn by then.
      requestAnimationFrame(() => {
        const row = view.current?.querySelector(`[data-seq="${seq}"]`)
        row?.scrollIntoView({ block: 'center', behavior: gentleScroll() })
      })
      return true
    },
    [view, onLeave],
  )
  return { highlighted, jump }
}

import { startTransition, useEffect, useRef, useState } from 'react'
import type { ScrollAreaHandle } from '../../ui/ScrollArea'

const initialDays = 15
const addedDays = 5
/** Distance from the end of the list, in pixels, at which more days are rendered. */
const loadMoreDistance = 200

/** Limits how many days the history renders. Scrolling to the end adds more. */
export function useShownDays<Day>(days: readonly Day[], showsAll: boolean) {
  const [count, setCount] = useState(initialDays)
  const shownDays = showsAll ? days : days.slice(0, count)
  const areAllShown = shownDays.length === days.length

  function showMore({ scrollHeight, scrollTop, clientHeight }: HTMLElement) {
    if (areAllShown || scrollHeight - scrollTop - clientHeight >= loadMoreDistance) return
    startTransition(() => setCount(count + addedDays))
  }

  const scroller = useRef<ScrollAreaHandle>(null)
  // Fills the window first: a list that is too short to scroll would never load more.
  useEffect(() => {
    const view = scroller.current?.viewportRef.current
    if (view && view.clientHeight > 0) showMore(view)
  })

  return { shownDays, areAllShown, scroller, showMore }
}

import type { FocusEvent } from 'react'

/** Blur handler that calls `act` when the focus leaves the element, not when it moves within it. */
export const onLeave =
  (act: () => void) =>
  ({ currentTarget, relatedTarget }: FocusEvent) => {
    // `relatedTarget` is null when the window loses the focus, while the field stays active.
    if (!currentTarget.contains(relatedTarget ?? document.activeElement)) act()
  }

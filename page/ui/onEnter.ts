import type { KeyboardEvent } from 'react'
import { isComposingKey } from './isComposingKey'

/** Key handler that calls `act` on Enter, unless Enter belongs to an input method. */
export const onEnter = (act: () => void) => (event: KeyboardEvent) => {
  if (event.key !== 'Enter' || isComposingKey(event)) return
  event.preventDefault()
  act()
}

import type { KeyboardEvent } from 'react'

/** Key handler that calls `act` on Enter, unless Enter ends the composition of an input method. */
export const onEnter = (act: () => void) => (event: KeyboardEvent) => {
  if (event.key !== 'Enter' || event.nativeEvent.isComposing) return
  event.preventDefault()
  act()
}

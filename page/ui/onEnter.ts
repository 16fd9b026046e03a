import type { KeyboardEvent } from 'react'

/** For a field that adds what is typed into it. Enter may also end a word of an input method. */
export const onEnter = (act: () => void) => (event: KeyboardEvent) => {
  if (event.key !== 'Enter' || event.nativeEvent.isComposing) return
  event.preventDefault()
  act()
}

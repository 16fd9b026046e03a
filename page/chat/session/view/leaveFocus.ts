import type { MouseEvent } from 'react'

const smallButtons = '.message-actions button, .copy-code'

/**
 * Leaves the focus where it is when a small button such as "Copy" is clicked, as toolbars of editors
 * do. Typing can then go on at once, also with an input method, which only works in text fields.
 */
export function leaveFocus(event: MouseEvent): void {
  if (event.target instanceof Element && event.target.closest(smallButtons)) event.preventDefault()
}

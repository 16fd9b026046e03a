import { type ComponentProps, useEffect } from 'react'
import { announce } from '../../ui/announce'
import { shorten } from '../shorten'

/** Longest accessible name in characters: screen readers can't be stopped halfway through it. */
const longestName = 300

interface Props extends ComponentProps<'div'> {
  question: string
  /** False once the user has answered. */
  isOpen?: boolean
}

/**
 * A question in the conversation. While it is open, screen readers announce it and `useAutoScroll`
 * keeps it in place.
 */
export function OpenQuestion({ question, isOpen = true, ...rest }: Props) {
  const name = shorten(question, longestName)
  useEffect(() => {
    if (isOpen) announce(name)
  }, [isOpen, name])
  return (
    <div {...(isOpen && { role: 'group', 'aria-label': name, 'data-question': true })} {...rest} />
  )
}

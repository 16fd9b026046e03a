import { type ComponentProps, useEffect } from 'react'
import { announce } from '../../ui/announce'
import { shorten } from '../shorten'

/** In characters. Screen readers can't be stopped halfway through a name. */
const longestName = 300

interface Props extends ComponentProps<'div'> {
  question: string
  /** The user has yet to answer. */
  isOpen?: boolean
}

/**
 * A question in the conversation. While it is open screen readers know it by its name and tell of it
 * when it comes, and the conversation keeps it in place (`useFollowEnd`).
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

import { type ComponentProps, useEffect } from 'react'
import { announce } from '../../ui/announce'
import { shortenForSpeech } from './questions'

/** In milliseconds. Some screen readers leave out one of two announcements at the same time. */
const announcementDelay = 500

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
  const name = shortenForSpeech(question)
  useEffect(() => {
    if (!isOpen) return
    const timer = setTimeout(() => announce(name), announcementDelay)
    return () => clearTimeout(timer)
  }, [isOpen, name])
  return (
    <div {...(isOpen && { role: 'group', 'aria-label': name, 'data-question': true })} {...rest} />
  )
}

import { useState } from 'react'
import { useIntl } from 'react-intl'
import { InlineButton } from '../../ui/InlineButton'
import { shorten } from '../shorten'
import { consentMessages as messages } from './messages'
import { revealText } from './revealText'

const mostLines = 12

interface Props {
  text: string
  /** Number of characters shown before the user expands the text. */
  limit?: number
  reveal?: typeof revealText
}

/** Text by whoever asks. Long texts are cut, so that they can't push the question out of view. */
export function StrangersText({ text, limit = 600, reveal = revealText }: Props) {
  const intl = useIntl()
  const [isOpen, setIsOpen] = useState(false)
  const whole = reveal(text, intl)
  const beginning = shorten(whole.split('\n', mostLines).join('\n'), limit)
  if (isOpen || beginning === whole) return whole
  return (
    <>
      {beginning}{' '}
      <InlineButton onClick={() => setIsOpen(true)}>
        {intl.formatMessage(messages.showAll)}
      </InlineButton>
    </>
  )
}

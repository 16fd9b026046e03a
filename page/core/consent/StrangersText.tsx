import { useState } from 'react'
import { useIntl } from 'react-intl'
import { InlineButton } from '../../ui/InlineButton'
import { shorten } from '../shorten'
import { consentMessages as messages } from './messages'
import { revealText } from './revealText'

const mostLines = 12

interface Props {
  text: string
  /** In characters. */
  limit?: number
  reveal?: typeof revealText
}

/** The words of whoever asks. However many they are, they push nothing else out of sight. */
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

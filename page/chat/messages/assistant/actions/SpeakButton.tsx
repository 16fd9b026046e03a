import { CircleStop, Volume2 } from 'lucide-react'
import { useState } from 'react'
import { useIntl } from 'react-intl'
import { reportSpeechError } from '../../../voice/reportSpeechError'
import { isSpeechPlaying, speakText, stopSpeechPlayback } from '../../../voice/speechQueue'
import { ActionButton } from '../../content/ActionButton'
import { qemMessageMessages as messages } from '../messages'

/** Reads a reply aloud, or stops the current reading, even that of another text. */
export function SpeakButton({ text }: { text: string }) {
  const { formatMessage } = useIntl()
  const [isReading, setReading] = useState(false)

  async function toggle() {
    if (isReading || isSpeechPlaying()) return stopSpeechPlayback()
    setReading(true)
    await reportSpeechError(speakText(text), formatMessage(messages.speakFailed))
    setReading(false)
  }

  return (
    <ActionButton
      label={formatMessage(messages.speak)}
      title={formatMessage(messages.speakHint)}
      aria-pressed={isReading}
      data-testid="assistant-message-speak"
      onClick={toggle}
    >
      {isReading ? <CircleStop /> : <Volume2 />}
    </ActionButton>
  )
}

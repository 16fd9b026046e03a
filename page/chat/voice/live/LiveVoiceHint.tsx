import { useIntl } from 'react-intl'
import { describeLiveVoiceAvailability } from './describeLiveVoiceAvailability'
import { unavailableHint } from './messages'
import { useLiveVoiceAvailability } from './useLiveVoiceAvailability'

/** Hint in the settings that tells why live voice can't be used, if so. */
export function LiveVoiceHint() {
  const { formatMessage } = useIntl()
  const availability = useLiveVoiceAvailability({ isWanted: true })
  if (!availability || availability.status === 'ready') return null
  const reason = describeLiveVoiceAvailability(availability.message, formatMessage) || 'unavailable'
  return (
    <p data-testid="live-voice-hint" className="mt-1 text-text-primary">
      {/* The hint's message adds a full stop of its own. */}
      {formatMessage(unavailableHint, { reason: reason.replace(/[.。]$/, '') })}
    </p>
  )
}

/*
 * Maps the backend's free text to a translated message by searching it for known fragments.
 */
import type { MessageDescriptor } from 'react-intl'
import { liveVoiceMessages as messages } from './messages'

/**
 * The fragments must be lower case, like the text they are sought in. The first match wins, so
 * "Live voice requires Autonomous mode" yields the second entry.
 */
const known: [string, MessageDescriptor][] = [
  ['not configured', messages.availabilityNotConfigured],
  ['autonomous', messages.availabilityRequiresAutonomous],
  ['disabled', messages.availabilityDisabled],
  ['start live voice', messages.availabilityStart],
]

/** Translates the backend's English message about live voice. Unknown messages stay as they are. */
export function describeLiveVoiceAvailability(
  message: string | undefined,
  formatMessage: (descriptor: MessageDescriptor) => string,
): string | undefined {
  const text = message?.trim().toLowerCase()
  if (!text) return undefined
  const found = known.find(([part]) => text.includes(part))
  // An unknown message is returned untrimmed and in its original case.
  return found ? formatMessage(found[1]) : message
}

/*
 * Defines the text shown when the system mutes the microphone.
 */
import { defineMessage } from 'react-intl'

export const microphoneSilent = defineMessage({
  id: 'chatInput.microphoneSilent',
  defaultMessage: 'No sound from the microphone. Is it muted?',
})

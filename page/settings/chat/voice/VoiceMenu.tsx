/*
 * Renders a labelled menu for choosing a voice, with a button that asks the host for the voices on
 * offer. The list lives in local state and starts empty, so until a load succeeds the menu offers
 * just the service default. A choice goes through useChoice to store, which saves it as a partial
 * change of the voice settings.
 */
import { useState } from 'react'
import { useIntl } from 'react-intl'
import { getErrorMessage } from '../../../core/errors'
import { Button } from '../../../ui/Button'
import { ErrorText } from '../../../ui/ErrorText'
import { FieldLabel } from '../../../ui/FieldLabel'
import { ChoiceMenu } from '../../ChoiceMenu'
import { useChoice } from '../../useChoice'
import { kestroVoiceMessages as messages } from './messages'
import type { VoiceSettings } from './useVoiceSettings'

/** Chooses the voice that reads replies aloud. The list of voices is only loaded on request. */
export function VoiceMenu({ voice, store, waitForChanges }: VoiceSettings) {
  const { formatMessage } = useIntl()
  const [voices, setVoices] = useState<{ voiceId: string; name: string }[]>([])
  const [isLoading, setIsLoading] = useState(false)
  const [error, setError] = useState<string>()
  const name = formatMessage(messages.ttsVoice)
  const [chosen, choose] = useChoice(name, voice.ttsVoiceId, (ttsVoiceId) => store({ ttsVoiceId }))

  async function load() {
    setIsLoading(true)
    setError(undefined)
    try {
      // A change made just before the click may still be on its way to storage, and the host would
      // answer for the old settings. A failed save does not stop the load, because store keeps a
      // promise whose rejection is already caught.
      await waitForChanges()
      const answer = await hostBridge.kestroVoice.listVoices()
      // Throwing sends a reported failure down the same path as a rejected call.
      if (!answer.success) throw new Error(answer.error)
      setVoices(answer.voices)
    } catch (failure) {
      setError(getErrorMessage(failure) || formatMessage(messages.loadFailed))
    }
    setIsLoading(false)
  }
  return (
    <div className="flex flex-col gap-1.5">
      <FieldLabel htmlFor="kestro-tts-voice">{name}</FieldLabel>
      <div className="flex gap-2">
        <ChoiceMenu
          id="kestro-tts-voice"
          name={name}
          options={[
            { value: '', label: formatMessage(messages.defaultVoice) },
            ...voices.map(({ voiceId, name: label }) => ({ value: voiceId, label })),
          ]}
          value={chosen}
          onChoose={choose}
        />
        <Button variant="outline" disabled={isLoading} onClick={load}>
          {formatMessage(isLoading ? messages.loadingVoices : messages.loadVoices)}
        </Button>
      </div>
      {error !== undefined && <ErrorText className="text-xs">{error}</ErrorText>}
    </div>
  )
}

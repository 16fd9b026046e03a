import { useRef } from 'react'
import type { KestroVoice } from '../../../../bridge/settings'
import { useAqoStatus } from '../../../core/aqo/useAqoStatus'
import { appendTranscript, joinTranscript } from '../../voice/dictation/joinTranscript'
import { useKestroVoiceAsr } from '../../voice/dictation/useKestroVoiceAsr'
import { collapseDoubledText } from '../textBox/doubledText'
import type { TextBoxControls } from '../textBox/textBoxControls'
import { replaceDictated } from './replaceDictated'

/** Dictation that shows the words in the text box while they are being spoken. */
export function useGatewayDictation(
  textBox: TextBoxControls,
  settings: KestroVoice | undefined,
  onError: (message: string) => void,
) {
  const finals = useRef('')
  const shown = useRef('')
  /** The whole text as the dictation left it, and whether the user has changed it since the stop. */
  const left = useRef({ text: '', isEdited: false })
  const isEdited = () => left.current.isEdited || textBox.getText() !== left.current.text
  function show(partial: string) {
    const dictated = joinTranscript('', finals.current, partial)
    const wasEdited = isEdited()
    textBox.setText(replaceDictated(textBox.getText(), shown.current, dictated))
    left.current = { text: textBox.getText(), isEdited: wasEdited }
    shown.current = dictated
  }

  const isEnabled = settings?.asrEnabled === true
  // The default voice service needs an account. Until the status is known, dictation is allowed.
  const isSignedIn = useAqoStatus()?.loggedIn !== false
  const { start, stop, ...state } = useKestroVoiceAsr({
    enabled: isEnabled,
    onPartial: (text) => show(collapseDoubledText(text)),
    onFinal(text) {
      finals.current = appendTranscript(finals.current, collapseDoubledText(text))
      show('')
      textBox.focus()
    },
    onError,
  })

  return {
    ...state,
    isShown: isEnabled,
    isUsable: isEnabled && (settings.asrUrl.trim() !== '' || isSignedIn),
    start() {
      finals.current = ''
      shown.current = ''
      return start()
    },
    /** Stops the recording without sending the text. */
    leave: stop,
    async stop() {
      const isWanted = settings?.asrAutoSend || settings?.voiceCallMode
      left.current = { text: textBox.getText(), isEdited: false }
      const isComplete = await stop()
      // Who goes on writing before the last words arrive hasn't finished the message.
      if (isWanted && isComplete && finals.current && textBox.getText().trim() && !isEdited())
        textBox.send({ whileDictating: true })
    },
  }
}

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
  function show(partial: string) {
    const dictated = joinTranscript('', finals.current, partial)
    textBox.setText(replaceDictated(textBox.getText(), shown.current, dictated))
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
      const isComplete = await stop()
      if (isWanted && isComplete && finals.current) textBox.send({ whileDictating: true })
    },
  }
}

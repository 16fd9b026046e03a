import { useDictation } from '../../voice/dictation/useDictation'
import { collapseDoubledText } from '../textBox/doubledText'
import type { TextBoxControls } from '../textBox/textBoxControls'
import { appendDictated } from './replaceDictated'
import { readTranscript } from './spokenSubmit'

/** Dictation that adds each part to the text box once it is transcribed. */
export function useBackendDictation(textBox: TextBoxControls, onError: (message: string) => void) {
  const { isEnabled, dictationProvider, startRecording, stopRecording, ...state } = useDictation({
    onError,
    onTranscription(transcript) {
      const { text, isSubmitted } = readTranscript(collapseDoubledText(transcript))
      if (!text && !isSubmitted) return
      textBox.setText(appendDictated(textBox.getText(), text))
      if (isSubmitted) textBox.send({ whileDictating: true })
      else textBox.focus()
    },
  })
  return {
    ...state,
    isShown: dictationProvider !== '',
    isUsable: isEnabled,
    start: startRecording,
    stop: stopRecording,
    leave: stopRecording,
  }
}

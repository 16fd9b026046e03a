import { useDictation } from '../../voice/dictation/useDictation'
import { collapseDoubledText } from '../textBox/doubledText'
import type { TextBoxControls } from '../textBox/textBoxControls'
import { appendDictated } from './replaceDictated'
import { readTranscript } from './spokenSubmit'

/** Dictation that adds each part to the text box once it is transcribed. */
export function useBackendDictation(textBox: TextBoxControls, onError: (message: string) => void) {
  const dictation = useDictation({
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
    isRecording: dictation.isRecording,
    isTranscribing: dictation.isTranscribing,
    isShown: dictation.dictationProvider !== '',
    isUsable: dictation.isEnabled,
    start: dictation.startRecording,
    stop: dictation.stopRecording,
    leave: dictation.stopRecording,
  }
}

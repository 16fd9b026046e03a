import { keepCaret } from '../keepCaret'
import type { TextBoxControls } from '../textBox/textBoxControls'

/** Whether text needs a blank before it when it follows other words. */
const beginsWithWord = (text: string) => /^[^\s\p{P}]/u.test(text)

/**
 * The text box as the dictation sees it: its text ends where the dictation has stopped. Words that
 * arrive late are written there, before what the user has typed since.
 */
export function createDictationTarget(textBox: TextBoxControls) {
  /** Text up to where the dictation stopped. Undefined while it runs, when nothing can be typed. */
  let end: string | undefined
  /** The whole text as the dictation, or the user who wants to send it, has left it. */
  let left = ''

  function getText(): string {
    const text = textBox.getText()
    return end !== undefined && text.startsWith(end) ? end : text
  }
  /** Whether the user has changed the text since the dictation stopped, and so goes on writing. */
  const isEdited = () => end !== undefined && textBox.getText() !== left

  return {
    getText,
    isEdited,
    setText(text: string) {
      const wasEdited = isEdited()
      const at = getText().length
      const typed = textBox.getText().slice(at)
      const blank = text && beginsWithWord(typed) ? ' ' : ''
      keepCaret(() => textBox.setText(text + blank + typed), at)
      if (end !== undefined) end = text
      if (!wasEdited) left = textBox.getText()
    },
    begin() {
      end = undefined
    },
    stop() {
      end = textBox.getText()
      left = end
    },
    /** Called when the user sends: what they have typed since the stop is then finished. */
    accept() {
      left = textBox.getText()
    },
  }
}

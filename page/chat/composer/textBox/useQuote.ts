import { useEffect } from 'react'
import { quoteLines } from '../../../core/consent/promptText'
import type { TextBoxControls } from './textBoxControls'

/** Appends a passage of the conversation to the draft as a Markdown quote. */
export function useQuote(
  { getText, setText, focus }: TextBoxControls,
  text: string | undefined,
  onTaken: (() => void) | undefined,
) {
  useEffect(() => {
    if (!text) return
    const written = getText()
    setText(`${written && `${written}\n\n`}> ${quoteLines(text)}\n\n`)
    focus()
    onTaken?.()
  }, [text, onTaken, getText, setText, focus])
}

import { useEffect } from 'react'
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
    setText(`${written && `${written}\n\n`}${text.replace(/^/gm, '> ')}\n\n`)
    focus()
    onTaken?.()
  }, [text, onTaken, getText, setText, focus])
}

import { useEffect } from 'react'
import type { TextBoxControls } from './textBoxControls'

/** Adds a part of the conversation that the user wants to write about. */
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

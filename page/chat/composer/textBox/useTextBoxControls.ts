import { type RefObject, useMemo } from 'react'
import { useStableCallback } from '../../../core/useStableCallback'
import { getDraft, setDraft } from '../drafts'
import { collapseDoubledText } from '../sending/submission'
import type { TextBoxControls } from './textBoxControls'

export function useTextBoxControls(
  chat: string,
  inputRef: RefObject<HTMLTextAreaElement | null>,
  onSend: TextBoxControls['send'],
): TextBoxControls {
  const send = useStableCallback(onSend)
  return useMemo(() => {
    const focus = () => inputRef.current?.focus()
    return {
      getText: () => getDraft(chat),
      setText: (text) => setDraft(chat, collapseDoubledText(text)),
      insert(text) {
        focus()
        // The one way that the user can undo.
        document.execCommand('insertText', false, text)
      },
      focus,
      send,
    }
  }, [chat, inputRef, send])
}

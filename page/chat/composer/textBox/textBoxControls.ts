import { type RefObject, useMemo } from 'react'
import { escapeHtml } from '../../../core/escapeHtml'
import { useStableCallback } from '../../../core/useStableCallback'
import { getDraft, setDraft } from '../drafts'

export interface SendOptions {
  whileDictating?: boolean
}

/** What the controls around the text box can do with it. The same while the composer lives. */
export interface TextBoxControls {
  getText: () => string
  setText: (text: string) => void
  /** Writes in the place of the selection, as if it were typed. */
  insert: (text: string) => void
  focus: () => void
  /** As Enter does, which waits for dictation unless it was the dictation that asked. */
  send: (options?: SendOptions) => void
}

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
      setText: (text) => setDraft(chat, text),
      insert(text) {
        focus()
        // The one way that the user can undo. Plain text would go in line by line, which takes
        // minutes for a long one; as markup it goes in at once.
        document.execCommand('insertHTML', false, escapeHtml(text))
      },
      focus,
      send,
    }
  }, [chat, inputRef, send])
}

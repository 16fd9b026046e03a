import { useEffect, useRef } from 'react'
import { getDraft, setDraft } from '../drafts'

/**
 * Writes the text that a chat begins with into its empty composer, and takes it away again with
 * the reason for it. Whatever the user has written or changed stays.
 */
export function useInitialText(chat: string, initialText: string) {
  const shown = useRef('')
  useEffect(() => {
    const written = getDraft(chat)
    if (written === '' || written === shown.current) setDraft(chat, initialText)
    shown.current = initialText
  }, [chat, initialText])
}

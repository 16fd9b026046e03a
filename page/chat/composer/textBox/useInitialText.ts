import { useEffect, useRef } from 'react'
import { takeLeftAttachments } from '../attachments/attachments'
import { getDraft, setDraft, takeLeftDraft } from '../drafts'

/**
 * Fills a composer with what waits for its chat: what a closed window has left there, or else the
 * text that the chat begins with, for as long as there is a reason for it. Whatever the user has
 * written or changed stays.
 */
export function useInitialText(chat: string, initialText: string, isVisible: boolean) {
  useEffect(() => {
    if (!isVisible) return
    void takeLeftDraft(chat)
    void takeLeftAttachments(chat)
  }, [chat, isVisible])

  const shown = useRef('')
  useEffect(() => {
    void takeLeftDraft(chat).then(() => {
      const written = getDraft(chat)
      if (written === '' || written === shown.current) setDraft(chat, initialText)
      shown.current = initialText
    })
  }, [chat, initialText])
}

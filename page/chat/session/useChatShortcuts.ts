import { useEffect, useEffectEvent } from 'react'
import { useIntl } from 'react-intl'
import { getMessageTextAndImages } from '../../core/chat/chatMessage'
import { chatStoreReader } from '../../core/chat/store'
import { letterOf } from '../../ui/letterOf'
import { qemMessageMessages } from '../messages/assistant/messages'
import type { ConversationActions } from '../messages/conversationActions'
import { findRegenerateTargets } from '../messages/list/regenerateTargets'
import { reportSpeechError } from '../voice/reportSpeechError'
import { speakText } from '../voice/speechQueue'

/** Returns the text of the last reply and the message that it answers, unless it is hidden. */
function findLastReply(sessionId: string) {
  const messages = chatStoreReader.getSnapshot(sessionId)?.messages ?? []
  const index = messages.findLastIndex(({ role }) => role === 'assistant')
  const reply = messages[index]
  if (!reply?.metadata.userVisible) return undefined
  const { textContent } = getMessageTextAndImages(reply)
  return { text: textContent, target: findRegenerateTargets(messages)[index] }
}

/** Keyboard shortcuts of the chat on screen. */
export function useChatShortcuts(
  sessionId: string,
  isActive: boolean,
  { onRegenerate }: Pick<ConversationActions, 'onRegenerate'>,
) {
  const { formatMessage } = useIntl()
  const onKeyDown = useEffectEvent((event: KeyboardEvent) => {
    const isCommand = (event.metaKey || event.ctrlKey) && event.shiftKey
    const letter = letterOf(event)
    // Prevents the browser's own shortcut, which reloads the page.
    if (isCommand && letter === 'r') event.preventDefault()
    // Keys pressed in a dialog aren't meant for the chat behind it.
    if (event.target instanceof Element && event.target.closest('[role=dialog]')) return
    if (isCommand && letter === 'r') regenerateLastReply()
    if (isCommand && letter === 'p') readLastReplyAloud(event)
  })

  function regenerateLastReply() {
    const target = findLastReply(sessionId)?.target
    if (target) onRegenerate(target)
  }

  function readLastReplyAloud(event: KeyboardEvent) {
    const text = findLastReply(sessionId)?.text
    if (!text?.trim()) return
    event.preventDefault()
    void reportSpeechError(speakText(text), formatMessage(qemMessageMessages.speakFailed))
  }

  useEffect(() => {
    if (!isActive) return
    const listener = (event: KeyboardEvent) => onKeyDown(event)
    window.addEventListener('keydown', listener, { capture: true })
    return () => window.removeEventListener('keydown', listener, { capture: true })
  }, [isActive])
}

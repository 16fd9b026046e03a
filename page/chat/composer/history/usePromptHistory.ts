import { type KeyboardEvent, useMemo, useRef } from 'react'
import { useStableCallback } from '../../../core/hooks/useStableCallback'
import { chatHistoryStore } from '../../../core/queue/chatHistoryStore'
import type { TextBoxControls } from '../textBox/textBoxControls'
import { atWrittenText, navigateHistory } from './navigateHistory'

/**
 * Steps through earlier prompts with Ctrl or Cmd and the arrow keys: first the chat's own, then
 * those of all chats. Does nothing while the text box holds other text.
 */
export function usePromptHistory(own: readonly string[], { getText, setText }: TextBoxControls) {
  const position = useRef(atWrittenText)
  /** The prompt that the history has put into the text box. */
  const shown = useRef('')

  /** Returns true when the history has handled the key. */
  const handleKey = useStableCallback((event: KeyboardEvent) => {
    const { key, metaKey, ctrlKey, altKey, shiftKey } = event
    if (key !== 'ArrowUp' && key !== 'ArrowDown') return false
    if (!(metaKey || ctrlKey) || altKey || shiftKey) return false
    if (getText().trim() && getText() !== shown.current) return false
    event.preventDefault()
    const direction = key === 'ArrowUp' ? 'older' : 'newer'
    const prompts = { own, all: chatHistoryStore.getRecentMessages() }
    const found = navigateHistory(position.current, direction, getText(), prompts)
    if (found) {
      position.current = found.position
      shown.current = found.text
      setText(found.text)
    }
    return true
  })

  return useMemo(
    () => ({
      handleKey,
      reset() {
        position.current = atWrittenText
        shown.current = ''
      },
    }),
    [handleKey],
  )
}

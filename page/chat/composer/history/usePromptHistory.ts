import { type KeyboardEvent, useMemo, useRef } from 'react'
import { useStableCallback } from '../../../core/hooks/useStableCallback'
import { chatHistoryStore } from '../../../core/queue/chatHistoryStore'
import type { TextBoxControls } from '../textBox/textBoxControls'

/** Position while the user steps through earlier prompts. */
interface HistoryPosition {
  /** 0 for the newest prompt, -1 for the user's own draft. */
  index: number
  /** Whether `index` counts in the prompts of all chats, which follow the chat's own. */
  isGlobal: boolean
  draft: string
}

export const atWrittenText: HistoryPosition = { index: -1, isGlobal: false, draft: '' }

interface Prompts {
  /** Both lists start with the newest prompt. */
  own: readonly string[]
  all: readonly string[]
}

/** Returns the next position and its text; undefined when there is no further prompt. */
export function navigateHistory(
  position: HistoryPosition,
  direction: 'older' | 'newer',
  text: string,
  { own, all }: Prompts,
): { position: HistoryPosition; text: string } | undefined {
  const isStart = position.index === -1
  const from = isStart ? { index: -1, isGlobal: own.length === 0, draft: text } : position
  const prompts = from.isGlobal ? all : own
  const step = (change: Partial<HistoryPosition>) => {
    const next = { ...from, ...change }
    const found = (next.isGlobal ? all : own)[next.index]
    return { position: next, text: next.index === -1 ? next.draft : (found ?? '') }
  }

  if (direction === 'older') {
    if (from.index + 1 < prompts.length) return step({ index: from.index + 1 })
    return !from.isGlobal && all.length > 0 ? step({ index: 0, isGlobal: true }) : undefined
  }
  if (isStart) return undefined
  if (from.index > 0) return step({ index: from.index - 1 })
  return from.isGlobal && own.length > 0
    ? step({ index: own.length - 1, isGlobal: false })
    : step({ index: -1 })
}

/**
 * Steps through earlier prompts with Ctrl or Cmd and the arrow keys: first the chat's own, then
 * those of all chats. Does nothing while the text box holds other text.
 */
export function usePromptHistory(
  listOwn: () => readonly string[],
  { getText, setText }: TextBoxControls,
) {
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
    const prompts = { own: listOwn(), all: chatHistoryStore.getRecentMessages() }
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

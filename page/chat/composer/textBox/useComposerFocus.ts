import { type RefObject, useEffect, useLayoutEffect } from 'react'
import { ChatState } from '../../../core/chat/chatMessage'

const delay = 100

/**
 * Whether the user has selected text or is using another control, so that the focus must not move.
 */
function isUserElsewhere(): boolean {
  const selection = document.getSelection()
  if (selection && !selection.isCollapsed) return true
  const focused = document.activeElement
  // A visible focus in the conversation means that the user navigates by keyboard.
  if (focused?.matches('[data-drop-zone] :focus-visible')) return true
  return !!focused?.closest(
    'input, textarea, select, [contenteditable], [role=dialog], [role=menu]',
  )
}

/**
 * Focuses the composer when its chat is shown or changes its state. `preventScroll` keeps the text
 * where `TextBox` has scrolled it, which isn't always at the caret.
 */
export function useComposerFocus(
  inputRef: RefObject<HTMLElement | null>,
  {
    sessionId,
    chatState,
    isActive,
  }: { sessionId: string; chatState: ChatState; isActive: boolean },
) {
  useLayoutEffect(() => {
    // Takes over the focus of a removed text box at once, so that typing can continue.
    if (isActive && document.activeElement === document.body && !isUserElsewhere())
      inputRef.current?.focus({ preventScroll: true })
  }, [inputRef, isActive])
  useEffect(() => {
    if (!isActive || chatState === ChatState.LoadingConversation) return
    const timer = setTimeout(() => {
      if (!isUserElsewhere()) inputRef.current?.focus({ preventScroll: true })
    }, delay)
    return () => clearTimeout(timer)
  }, [inputRef, sessionId, chatState, isActive])
}

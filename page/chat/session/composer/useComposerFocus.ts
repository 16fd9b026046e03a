import { type RefObject, useEffect, useLayoutEffect } from 'react'
import { ChatState } from '../../../core/chat/messages'

const delay = 100

/** The user reads, or writes somewhere else. */
function isUserElsewhere(): boolean {
  const selection = document.getSelection()
  if (selection && !selection.isCollapsed) return true
  const focused = document.activeElement
  // Whoever goes through the conversation by keyboard is about to press something there.
  if (focused?.matches('[data-drop-zone] :focus-visible')) return true
  return !!focused?.closest(
    'input, textarea, select, [contenteditable], [role=dialog], [role=menu]',
  )
}

/** Makes the composer ready to write in whenever its chat comes on screen or has come further. */
export function useComposerFocus(
  inputRef: RefObject<HTMLElement | null>,
  {
    sessionId,
    chatState,
    isActive,
  }: { sessionId: string; chatState: ChatState; isActive: boolean },
) {
  useLayoutEffect(() => {
    // Whoever was typing in a text box that has gone goes on in this one.
    if (isActive && document.activeElement === document.body && !isUserElsewhere())
      inputRef.current?.focus()
  }, [inputRef, isActive])
  useEffect(() => {
    if (!isActive || chatState === ChatState.LoadingConversation) return
    const timer = setTimeout(() => {
      if (!isUserElsewhere()) inputRef.current?.focus()
    }, delay)
    return () => clearTimeout(timer)
  }, [inputRef, sessionId, chatState, isActive])
}

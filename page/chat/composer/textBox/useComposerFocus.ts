import { type RefObject, useEffect, useLayoutEffect, useRef } from 'react'
import { ChatState } from '../../../core/chat/chatMessage'
import { focusUnasked } from '../../../core/unaskedFocus'

const delay = 100

interface Options {
  sessionId: string
  chatState: ChatState
  /** Whether the user has stopped the turn, and it hasn't ended yet. */
  isStopping: boolean
  isActive: boolean
}

/** Focuses the composer when its chat is shown or changes its state. */
export function useComposerFocus(
  inputRef: RefObject<HTMLElement | null>,
  { sessionId, chatState, isStopping, isActive }: Options,
) {
  /** See `focusUnasked`. Kept until the text box has had its chance, as states may change fast. */
  const usedControl = useRef<Element | null>(undefined)
  const wasUsed = useRef(false)

  useLayoutEffect(() => {
    if (!isActive) return
    const { activeElement } = document
    usedControl.current = activeElement
    // Takes over the focus of a removed or hidden text box at once, so that typing can continue.
    if (activeElement === document.body || activeElement?.closest('[hidden]'))
      focusUnasked(inputRef.current)
  }, [inputRef, isActive])
  useEffect(() => {
    // The buttons of a question, and "Stop", disappear when they have been used.
    if (wasUsed.current && usedControl.current === undefined) usedControl.current = null
    wasUsed.current = isStopping || chatState === ChatState.WaitingForUserInput
    if (!isActive || chatState === ChatState.LoadingConversation) return
    const timer = setTimeout(() => {
      focusUnasked(inputRef.current, usedControl.current)
      usedControl.current = undefined
    }, delay)
    return () => clearTimeout(timer)
  }, [inputRef, sessionId, chatState, isStopping, isActive])
}

import { type KeyboardEvent, type RefObject, useCallback, useLayoutEffect, useRef } from 'react'

/** Milliseconds during which Enter was probably meant for the place that had the focus before. */
const pauseMs = 1000

/** Chromium names the device that has moved the focus. Scripts and returning windows have none. */
const isMovedByUser = (event: FocusEvent) =>
  'sourceCapabilities' in event && event.sourceCapabilities !== null

/**
 * For text boxes that send with Enter. Returns a function that tells whether the key was meant to:
 * not while it is held down, nor right after the text box has received the focus by itself.
 */
export function useMeantEnter(inputRef: RefObject<HTMLElement | null>) {
  const surprisedAt = useRef(Number.NEGATIVE_INFINITY)

  useLayoutEffect(() => {
    const box = inputRef.current
    if (!box) return
    const listening = new AbortController()
    const { signal } = listening
    let leavesWithWindow = false
    const settle = () => {
      surprisedAt.current = Number.NEGATIVE_INFINITY
    }
    const onBlur = () => {
      // While another window is in front, the text box remains the active element.
      leavesWithWindow = document.activeElement === box
    }
    const onFocus = (event: FocusEvent) => {
      if (leavesWithWindow || isMovedByUser(event)) settle()
      else surprisedAt.current = performance.now()
    }
    box.addEventListener('blur', onBlur, { signal })
    box.addEventListener('focus', onFocus, { signal })
    box.addEventListener('input', settle, { signal })
    box.addEventListener('keydown', ({ key }) => key !== 'Enter' && settle(), { signal })
    return () => listening.abort()
  }, [inputRef])

  return useCallback(
    ({ repeat }: KeyboardEvent) => !repeat && performance.now() - surprisedAt.current > pauseMs,
    [],
  )
}

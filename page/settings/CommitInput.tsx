import { type ComponentProps, useEffect, useRef, useState } from 'react'
import { useStableCallback } from '../core/hooks/useStableCallback'
import { Input } from '../ui/Input'
import { isComposingKey } from '../ui/isComposingKey'

interface Props extends Omit<ComponentProps<typeof Input>, 'value' | 'defaultValue' | 'onChange'> {
  /** The stored value as text. */
  value: string
  /** Stores the typed text. Returns false on failure: the text then stays, for another attempt. */
  onCommit: (typed: string) => Promise<boolean>
}

/**
 * A text field that saves when the user presses Enter, leaves the field or closes the screen or
 * window, and only if they have typed.
 */
export function CommitInput({ value, onCommit, onBlur, onKeyDown, ...rest }: Props) {
  const [typed, setTyped] = useState<string>()
  /** Typed text that isn't saved yet. */
  const waiting = useRef<string>(undefined)

  const commit = useStableCallback(async () => {
    const text = waiting.current
    if (text === undefined) return
    waiting.current = undefined
    const isStored = await onCommit(text)
    if (isStored) setTyped((now) => (now === text ? undefined : now))
    else waiting.current ??= text
  })

  useEffect(() => {
    const onPageHide = () => void commit()
    window.addEventListener('pagehide', onPageHide)
    return () => {
      window.removeEventListener('pagehide', onPageHide)
      void commit()
    }
  }, [commit])

  return (
    <Input
      value={typed ?? value}
      onChange={({ target }) => {
        waiting.current = target.value
        setTyped(target.value)
      }}
      onBlur={(event) => {
        onBlur?.(event)
        void commit()
      }}
      onKeyDown={(event) => {
        onKeyDown?.(event)
        if (event.key === 'Enter' && !isComposingKey(event)) void commit()
      }}
      {...rest}
    />
  )
}

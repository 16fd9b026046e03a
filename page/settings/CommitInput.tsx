import { type ComponentProps, useEffect, useRef, useState } from 'react'
import { useStableCallback } from '../core/useStableCallback'
import { Input } from '../ui/Input'

interface Props extends Omit<ComponentProps<typeof Input>, 'value' | 'defaultValue' | 'onChange'> {
  /** What is stored, as text. */
  value: string
  /** Stores what was typed. False when that failed: the text then stays, to be tried again. */
  onCommit: (typed: string) => Promise<boolean>
}

/**
 * A text field for one stored value. It hands on what was typed when it is left: by Tab, Enter, a
 * click elsewhere or the end of its screen. A field in which nobody typed hands on nothing.
 */
export function CommitInput({ value, onCommit, onBlur, onKeyDown, ...rest }: Props) {
  const [typed, setTyped] = useState<string>()
  /** What was typed and isn't handed on yet. */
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
        if (event.key === 'Enter' && !event.nativeEvent.isComposing) void commit()
      }}
      {...rest}
    />
  )
}

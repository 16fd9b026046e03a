import { type KeyboardEvent, useEffect, useRef, useState } from 'react'
import { useStableCallback } from '../../../core/hooks/useStableCallback'
import { cn } from '../../../ui/cn'
import { isComposingKey } from '../../../ui/isComposingKey'

interface Props {
  value: string
  placeholder: string
  maxLength: number
  className?: string
  allowEmpty: boolean
  save: (text: string) => Promise<void>
  onEnd: (byKey: boolean) => void
}

/** The text field of an inline edit. Stays until the text is saved or the edit is cancelled. */
export function EditField({ value, allowEmpty, className, save, onEnd, ...rest }: Props) {
  // The value may change during the edit, but only the user's own changes are saved.
  const [before] = useState(value.trim())
  const [text, setText] = useState(value)
  const [saving, setSaving] = useState(false)
  const field = useRef<HTMLInputElement>(null)
  /** Set by the first of Enter, Escape and blur, as closing the field causes another blur. */
  const hasEnded = useRef(false)

  useEffect(() => {
    field.current?.focus()
    field.current?.select()
  }, [])

  async function end({ saves, byKey }: { saves: boolean; byKey: boolean }) {
    if (hasEnded.current) return
    hasEnded.current = true
    const wanted = text.trim()
    if (saves && wanted !== before && (wanted || allowEmpty)) {
      setSaving(true)
      await save(wanted)
    }
    onEnd(byKey)
  }

  // A key that opens another screen removes the field without a blur event. Unchanged text is left
  // alone, as React also runs this right after the mount in development.
  const saveTyped = useStableCallback(() => {
    if (text.trim() !== before) void end({ saves: true, byKey: false })
  })
  useEffect(() => saveTyped, [saveTyped])

  function onKeyDown(event: KeyboardEvent) {
    // During input method composition, these keys accept or dismiss the suggestion.
    if (isComposingKey(event) || !['Enter', 'Escape'].includes(event.key)) return
    event.preventDefault()
    void end({ saves: event.key === 'Enter', byKey: true })
  }

  return (
    <input
      ref={field}
      dir="auto"
      value={text}
      aria-label={rest.placeholder}
      disabled={saving}
      className={cn(
        'w-full min-w-0 rounded-sm bg-background-primary outline-2 outline-ring-info disabled:opacity-60',
        className,
      )}
      onChange={(event) => setText(event.target.value)}
      onKeyDown={onKeyDown}
      onBlur={() => void end({ saves: true, byKey: false })}
      onClick={(event) => event.stopPropagation()}
      onDoubleClick={(event) => event.stopPropagation()}
      {...rest}
    />
  )
}

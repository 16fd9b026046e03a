import { Check, Pencil } from 'lucide-react'
import { type KeyboardEvent, useRef, useState } from 'react'
import { flushSync } from 'react-dom'
import { useIntl } from 'react-intl'
import { getErrorMessage } from '../../../core/errors'
import { blurNumberOnWheel } from '../../../ui/Input'
import { alertBoxMessages as messages } from './messages'
import { highestPercent, lowestPercent } from './useCompactThreshold'

interface Props {
  /** Fraction of the context window, from 0 to 1. */
  threshold: number
  onSave: (threshold: number) => Promise<void>
}

const clampPercent = (percent: number) =>
  Math.min(highestPercent, Math.max(lowestPercent, Math.round(percent)))

/** Shows and edits the percentage at which the context is compacted automatically. */
export function CompactThreshold({ threshold, onSave }: Props) {
  const { formatMessage } = useIntl()
  const editButton = useRef<HTMLButtonElement>(null)
  /** Content of the input field; undefined while the threshold isn't being edited. */
  const [percent, setPercent] = useState<number | ''>()
  const [isSaving, setIsSaving] = useState(false)
  const label = formatMessage(messages.autoCompactAt)

  function endEditing() {
    flushSync(() => setPercent(undefined))
    editButton.current?.focus()
  }

  async function save(chosen: number | '') {
    if (isSaving) return
    if (chosen === '') return endEditing()
    setIsSaving(true)
    try {
      await onSave(clampPercent(chosen) / 100)
      endEditing()
    } catch (error) {
      console.error('Error saving threshold:', error)
      const reason = getErrorMessage(error, 'Unknown error')
      window.alert(formatMessage(messages.failedToSaveThreshold, { error: reason }))
    }
    setIsSaving(false)
  }

  if (percent === undefined)
    return (
      <button
        ref={editButton}
        type="button"
        onClick={() => setPercent(clampPercent(threshold * 100))}
        className="flex cursor-pointer items-center gap-1 rounded-sm opacity-80 hover:opacity-100 focus-visible:opacity-100"
      >
        {label} {Math.round(threshold * 100)}%
        <Pencil className="size-3" />
      </button>
    )

  function onKeyDown({ key }: KeyboardEvent) {
    if (key === 'Enter' && percent !== undefined) void save(percent)
    if (key === 'Escape') endEditing()
  }

  return (
    <span className="flex items-center gap-0.5">
      {label}
      <input
        type="number"
        onWheel={blurNumberOnWheel}
        min={lowestPercent}
        max={highestPercent}
        step={1}
        // biome-ignore lint/a11y/noAutofocus: the user has just asked to change it
        autoFocus
        aria-label={label}
        disabled={isSaving}
        value={percent}
        onFocus={({ target }) => target.select()}
        onChange={({ target }) =>
          setPercent(target.value && Math.min(highestPercent, Math.round(+target.value)))
        }
        onKeyDown={onKeyDown}
        className="ml-1 w-7 rounded-sm bg-current/20 text-center outline-none ring-current/50 [appearance:textfield] focus:ring-1 [&::-webkit-inner-spin-button]:hidden"
      />
      %
      <button
        type="button"
        aria-label={`${label} ${percent}%`}
        disabled={isSaving}
        onClick={() => save(percent)}
        className="cursor-pointer rounded-sm disabled:opacity-50"
      >
        <Check className="size-3.5" />
      </button>
    </span>
  )
}

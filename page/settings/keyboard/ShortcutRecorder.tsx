/*
 * Takes a key combination for one action, warns when it is already in use, and hands it to onSave
 * when the user confirms. It starts out recording; record turns a suitable press into an
 * accelerator and ends that state, and a click on the field starts over. The warning is derived
 * from the result during rendering, so it cannot outlive the keys it is about. Storing the keys is
 * left to the parent.
 */
import { type KeyboardEvent, useEffect, useRef, useState } from 'react'
import { useIntl } from 'react-intl'
import type { KeyboardShortcuts, ShortcutAction } from '../../../bridge/settings'
import { Button } from '../../ui/Button'
import { cn } from '../../ui/cn'
import { saveMessages } from '../messages'
import { formatShortcutForDisplay, toAccelerator } from './accelerators'
import { keyboardShortcutsMessages, shortcutRecorderMessages as messages } from './messages'
import { isUsableGlobally, reservedKeys } from './refusedKeys'
import { isGlobal } from './shortcutActions'
import { findConflict } from './shortcutConflicts'
import { useActionLabel } from './useActionLabel'

interface Props {
  action: ShortcutAction
  shortcuts: KeyboardShortcuts
  /**
   * Gets the stored form, such as "CommandOrControl+N", not the text shown in the field.
   */
  onSave: (accelerator: string) => void
  onCancel: () => void
}

/** Records the next key combination that the user presses, without triggering its usual action. */
export function ShortcutRecorder({ action, shortcuts, onSave, onCancel }: Props) {
  const { formatMessage } = useIntl()
  const labelOf = useActionLabel()
  const field = useRef<HTMLButtonElement>(null)
  const [isRecording, setIsRecording] = useState(true)
  const [result, setResult] = useState<string>()
  // A reserved combination disables the Save button, whereas a conflict with another action just
  // warns, as that action can give up its keys.
  const chatKey = reservedKeys.find(({ accelerator }) => accelerator === result)
  const conflict = result && findConflict(shortcuts, action, result)
  const warning =
    result && chatKey
      ? formatMessage(keyboardShortcutsMessages.shortcutConflictToggleMessage, {
          shortcut: formatShortcutForDisplay(result),
          conflictLabel: formatMessage(chatKey.label),
        })
      : conflict && formatMessage(messages.conflictWarning, { label: labelOf(conflict) })

  useEffect(() => {
    // Presses reach record through the focused field, so it takes the focus on mounting and after
    // a restart.
    if (isRecording) field.current?.focus()
  }, [isRecording])

  function record(event: KeyboardEvent) {
    const accelerator = toAccelerator(event.nativeEvent)
    // A lone G is a plain key, F9 is not. Modifiers alone give undefined and do not count as
    // plain, so they are swallowed below while the recorder goes on waiting.
    const isPlainKey = accelerator !== undefined && !isUsableGlobally(accelerator)
    // After the recording, only keys such as Tab and Enter have their usual effect. Another key
    // combination or the repeats of a held key must not trigger anything.
    if (!isRecording && !event.repeat && isPlainKey) return
    const isRefused = isPlainKey && isGlobal(action)
    // Lets Tab move the focus to "Cancel" while the recorder waits for valid keys.
    if (isRefused && event.key === 'Tab') return
    // This comes before the next check, so that presses which are not recorded are kept from the
    // page too.
    event.preventDefault()
    event.stopPropagation()
    // After Ctrl+N is recorded, Ctrl+W ends here: it closes nothing, and the field still shows
    // Ctrl+N.
    if (!isRecording || !accelerator || isRefused || event.repeat) return
    setResult(accelerator)
    setIsRecording(false)
  }
  // Enter on the focused field also leads here after a recording, as record lets it through and
  // the browser turns it into a click.
  function restart() {
    setResult(undefined)
    setIsRecording(true)
  }

  return (
    <div className="ml-auto flex flex-col items-end gap-1">
      <div className="flex flex-wrap items-center justify-end gap-2">
        <button
          ref={field}
          type="button"
          onKeyDown={record}
          onClick={restart}
          className={cn(
            'h-8 min-w-40 cursor-pointer rounded-md border border-border-primary px-3 text-left text-sm',
            result ? 'font-mono' : 'text-text-quiet',
            isRecording && 'border-border-info',
            warning && 'border-border-warning bg-background-warning/25',
          )}
        >
          {result
            ? formatShortcutForDisplay(result)
            : formatMessage(isRecording ? messages.pressShortcut : messages.clickToRecord)}
        </button>
        <Button
          size="sm"
          disabled={!result || chatKey !== undefined}
          onClick={() => result && onSave(result)}
        >
          {formatMessage(saveMessages.save)}
        </Button>
        <Button variant="outline" size="sm" onClick={onCancel}>
          {formatMessage(messages.cancel)}
        </Button>
      </div>
      {warning && (
        <p role="alert" className="max-w-sm text-right text-xs">
          ⚠️ {warning}
        </p>
      )}
    </div>
  )
}

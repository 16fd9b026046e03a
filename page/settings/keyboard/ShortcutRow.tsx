/*
 * Shows one action with its current keys, a button to change them and a switch, or a recorder in
 * their place while the action is edited. The row keeps neither the keys nor the editing state: it
 * reports what the user wants together with its action, so the parent can use the same handlers
 * for many rows, and the new state comes back through the props.
 */
import { type MessageDescriptor, useIntl } from 'react-intl'
import type { KeyboardShortcuts, ShortcutAction } from '../../../bridge/settings'
import { Button } from '../../ui/Button'
import { Switch } from '../../ui/Switch'
import { useFocusAfterEditing } from '../useFocusAfterEditing'
import { formatShortcutForDisplay } from './accelerators'
import { keyboardShortcutsMessages as messages } from './messages'
import { ShortcutRecorder } from './ShortcutRecorder'

interface Props {
  action: ShortcutAction
  label: MessageDescriptor
  description: MessageDescriptor
  shortcuts: KeyboardShortcuts
  /** Whether new keys are being recorded for this action. */
  isEdited: boolean
  /**
   * An action opens its recorder; undefined closes the open one.
   */
  onEdit: (action: ShortcutAction | undefined) => void
  /**
   * The parent closes the recorder once the keys are stored, so the row does not call onEdit after
   * a save.
   */
  onRecord: (action: ShortcutAction, accelerator: string) => void
  onToggle: (action: ShortcutAction, isOn: boolean) => void
}

export function ShortcutRow(props: Props) {
  const { action, shortcuts, isEdited, onEdit } = props
  const { formatMessage } = useIntl()
  // A shortcut that is off has null here, which gives the "Disabled" text and an unchecked switch.
  const accelerator = shortcuts[action]
  const label = formatMessage(props.label)
  // The button is gone from the page while the recorder is shown, so the hook needs a ref to reach
  // it afterwards.
  const changeButton = useFocusAfterEditing(isEdited)

  return (
    <li className="flex flex-wrap items-center justify-between gap-x-4 gap-y-2">
      <div className="min-w-0 flex-1 basis-44">
        <h3 className="text-sm">{label}</h3>
        <p className="mt-0.5 text-text-quiet text-xs">{formatMessage(props.description)}</p>
      </div>
      {isEdited ? (
        <ShortcutRecorder
          action={action}
          shortcuts={shortcuts}
          onSave={(recorded) => props.onRecord(action, recorded)}
          onCancel={() => onEdit(undefined)}
        />
      ) : (
        <div className="ml-auto flex flex-wrap items-center justify-end gap-3">
          <span className={accelerator ? 'font-mono text-sm' : 'text-sm text-text-quiet'}>
            {accelerator ? formatShortcutForDisplay(accelerator) : formatMessage(messages.disabled)}
          </span>
          <Button
            ref={changeButton}
            variant="outline"
            size="sm"
            aria-label={`${formatMessage(messages.change)}: ${label}`}
            onClick={() => onEdit(action)}
          >
            {formatMessage(messages.change)}
          </Button>
          <Switch
            aria-label={label}
            checked={Boolean(accelerator)}
            onCheckedChange={(isOn) => props.onToggle(action, isOn)}
          />
        </div>
      )}
    </li>
  )
}

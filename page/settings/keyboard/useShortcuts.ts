import { type MessageDescriptor, useIntl } from 'react-intl'
import {
  defaultKeyboardShortcuts,
  type KeyboardShortcuts,
  type ShortcutAction,
} from '../../../bridge/settings'
import { changePartOfSetting } from '../../core/settings/changePartOfSetting'
import { useSetting } from '../../core/settings/useSetting'
import { useSave } from '../useSave'
import { formatShortcutForDisplay } from './accelerators'
import { keyboardShortcutsMessages as messages } from './messages'
import { assignShortcut, findConflict } from './shortcutConflicts'
import { useActionLabel } from './useActionLabel'

const withDefaults = (stored: Partial<KeyboardShortcuts>): KeyboardShortcuts => ({
  ...defaultKeyboardShortcuts,
  ...stored,
})

/**
 * The current shortcuts, and functions to change them. Each of those returns whether it succeeded.
 */
export function useShortcuts() {
  const { formatMessage } = useIntl()
  const labelOf = useActionLabel()
  const save = useSave()
  const stored = useSetting('keyboardShortcuts')
  const shortcuts = stored && withDefaults(stored)

  const change = (name: string, next: (now: KeyboardShortcuts) => KeyboardShortcuts) =>
    save(name, () => changePartOfSetting('keyboardShortcuts', (now) => next(withDefaults(now))))

  /** Returns whether the user has confirmed. */
  async function ask(
    question: { type: 'warning' | 'question'; title: string; message: string; detail: string },
    confirm: MessageDescriptor,
  ) {
    const buttons = [formatMessage(confirm), formatMessage(messages.cancel)]
    const { response } = await hostBridge.showMessageBox({
      ...question,
      buttons,
      defaultId: 1,
      cancelId: 1,
    })
    return response === 0
  }

  /** Asks for confirmation first if another action has these keys. */
  async function assign(
    action: ShortcutAction,
    accelerator: string,
    detail: typeof messages.shortcutConflictSaveDetail,
  ): Promise<boolean> {
    const conflict = shortcuts && findConflict(shortcuts, action, accelerator)
    if (conflict) {
      const labels = { conflictLabel: labelOf(conflict), targetLabel: labelOf(action) }
      const question = {
        type: 'warning' as const,
        title: formatMessage(messages.shortcutConflictTitle),
        message: formatMessage(messages.shortcutConflictToggleMessage, {
          shortcut: formatShortcutForDisplay(accelerator),
          conflictLabel: labels.conflictLabel,
        }),
        detail: formatMessage(detail, labels),
      }
      if (!(await ask(question, messages.reassignShortcut))) return false
    }
    return change(labelOf(action), (now) => assignShortcut(now, action, accelerator))
  }

  return {
    /** Undefined until they are loaded. */
    shortcuts,
    assign,
    switchOff: (action: ShortcutAction) =>
      change(labelOf(action), (now) => ({ ...now, [action]: null })),
    async resetAll(): Promise<boolean> {
      const title = formatMessage(messages.resetShortcutsTitle)
      const question = {
        type: 'question' as const,
        title,
        message: formatMessage(messages.resetShortcutsMessage),
        detail: formatMessage(messages.resetShortcutsDetail),
      }
      if (!(await ask(question, messages.resetToDefaultsHeading))) return false
      return change(title, () => defaultKeyboardShortcuts)
    },
  }
}

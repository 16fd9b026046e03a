import { type ReactNode, useEffect, useEffectEvent, useState } from 'react'
import { type MessageDescriptor, useIntl } from 'react-intl'
import { ConfirmationModal } from './ConfirmationModal'
import { unsavedChangesMessages as messages } from './messages'

/**
 * One guard for each open dialog. Returns true if it asks the user first, and calls `leaveScreen`
 * itself once the user has agreed.
 */
const guards = new Set<(leaveScreen: () => void) => boolean>()

/**
 * Leaves the screen, unless a dialog with unsaved text asks the user first. For navigation that
 * needs no click on the screen, such as the mouse's back button.
 */
export function leaveScreen(leave: () => void): void {
  if (![...guards].some((asksFirst) => asksFirst(leave))) leave()
}

interface Options {
  /** Replaces the default question. */
  message?: MessageDescriptor
  /** Set if the screen restores the dialog with its text later: leaving then needs no question. */
  outlivesScreen?: boolean
}

/**
 * Protects unsaved text in a dialog: `leave` closes the dialog, but asks first if there are
 * changes. Render `question` inside the dialog.
 */
export function useUnsavedQuestion(
  hasChanges: () => boolean,
  onClose: () => void,
  { message, outlivesScreen = false }: Options = {},
): { leave: () => void; question: ReactNode } {
  const { formatMessage } = useIntl()
  const [question, setQuestion] = useState<{ leaveScreen?: () => void }>()
  const text: MessageDescriptor = message ?? messages.leave

  const asksFirst = useEffectEvent((leaveScreen: () => void) => {
    const isNeeded = !outlivesScreen && hasChanges()
    if (isNeeded) setQuestion({ leaveScreen })
    return isNeeded
  })
  useEffect(() => {
    const guard = (leaveScreen: () => void) => asksFirst(leaveScreen)
    guards.add(guard)
    return () => void guards.delete(guard)
  }, [])

  return {
    leave: () => (hasChanges() ? setQuestion({}) : onClose()),
    question: (
      <ConfirmationModal
        isOpen={question !== undefined}
        title={formatMessage(messages.title)}
        message={formatMessage(text)}
        confirmLabel={message && formatMessage(messages.closeWithoutSaving)}
        onConfirm={() => {
          onClose()
          question?.leaveScreen?.()
        }}
        onCancel={() => setQuestion(undefined)}
      />
    ),
  }
}

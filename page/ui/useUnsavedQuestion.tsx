import { type ReactNode, useEffect, useEffectEvent, useState } from 'react'
import { type MessageDescriptor, useIntl } from 'react-intl'
import { ConfirmationModal } from './ConfirmationModal'
import { unsavedChangesMessages as messages } from './messages'

/** The open dialogs. Each answers whether it asks the user first, and leaves by itself afterwards. */
const dialogs = new Set<(leaveScreen: () => void) => boolean>()

/**
 * For whatever leads the window to another screen without a click on this one, such as the mouse's
 * back button: a dialog that would lose what was typed into it asks before that.
 */
export function leaveScreen(leave: () => void): void {
  if (![...dialogs].some((asksFirst) => asksFirst(leave))) leave()
}

interface Options {
  /** Asks in the dialog's own words. */
  message?: MessageDescriptor
  /** The screen shows the dialog again with what was typed, however it was left. */
  outlivesScreen?: boolean
}

/**
 * Keeps a dialog from taking with it what the user has typed: `leave` closes it when nothing is
 * lost, and asks otherwise. The question belongs into the dialog.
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
    const dialog = (leaveScreen: () => void) => asksFirst(leaveScreen)
    dialogs.add(dialog)
    return () => void dialogs.delete(dialog)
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

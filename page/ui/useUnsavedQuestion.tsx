import { type ReactNode, useEffect, useEffectEvent, useState } from 'react'
import { type MessageDescriptor, useIntl } from 'react-intl'
import { ConfirmationModal } from './ConfirmationModal'
import { unsavedChangesMessages as messages } from './messages'

/** What follows the user's answer. */
interface Departure {
  leave: () => void
  stay?: () => void
}

/**
 * One guard for each open dialog. Returns true if it asks the user first, and then calls `leave` or
 * `stay` itself.
 */
const guards = new Set<(departure: Departure) => boolean>()

/**
 * Leaves the screen, unless a dialog with unsaved text asks the user first. For navigation that
 * needs no click on the screen, such as the mouse's back button. `stay` is called if the user
 * refuses.
 */
export function leaveScreen(leave: () => void, stay?: () => void): void {
  if (![...guards].some((asksFirst) => asksFirst({ leave, stay }))) leave()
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
  const [question, setQuestion] = useState<Partial<Departure>>()
  const text: MessageDescriptor = message ?? messages.leave

  /** Also answers a question that the next one replaces. */
  function refuse(next?: Partial<Departure>) {
    question?.stay?.()
    setQuestion(next)
  }
  const asksFirst = useEffectEvent((departure: Departure) => {
    const isNeeded = !outlivesScreen && hasChanges()
    if (isNeeded) refuse(departure)
    return isNeeded
  })
  useEffect(() => {
    const guard = (departure: Departure) => asksFirst(departure)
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
          setQuestion(undefined)
          onClose()
          question?.leave?.()
        }}
        onCancel={() => refuse()}
      />
    ),
  }
}

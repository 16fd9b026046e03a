import { type ReactNode, useState } from 'react'
import { type MessageDescriptor, useIntl } from 'react-intl'
import { ConfirmationModal } from './ConfirmationModal'
import { unsavedChangesMessages as messages } from './messages'

/**
 * Keeps a dialog from taking with it what the user has typed: `leave` closes it when nothing is
 * lost, and asks otherwise. The question belongs into the dialog.
 */
export function useUnsavedQuestion(
  hasChanges: () => boolean,
  onClose: () => void,
  message: MessageDescriptor = messages.leave,
): { leave: () => void; question: ReactNode } {
  const { formatMessage } = useIntl()
  const [isAsking, setIsAsking] = useState(false)
  return {
    leave: () => (hasChanges() ? setIsAsking(true) : onClose()),
    question: (
      <ConfirmationModal
        isOpen={isAsking}
        title={formatMessage(messages.title)}
        message={formatMessage(message)}
        confirmLabel={formatMessage(messages.closeWithoutSaving)}
        onConfirm={onClose}
        onCancel={() => setIsAsking(false)}
      />
    ),
  }
}

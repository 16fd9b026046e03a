/*
 * Connects a generic name dialog to renaming a session. A submitted name goes to the backend
 * first, and only after that succeeds are the stored session, the listeners of the app event and
 * the user told about it. The boolean that `save` resolves to tells the dialog whether the name
 * was accepted.
 */
import { useIntl } from 'react-intl'
import { AppEvents, dispatchAppEvent } from '../../core/appEvents'
import { getErrorMessage } from '../../core/errors'
import { getSessionDisplayName } from '../../core/session/sessionDisplayName'
import { renameSession } from '../../core/session/sessionOperations'
import type { SessionRecord } from '../../core/session/sessionRecord'
import { NameDialog } from '../../ui/NameDialog'
import { showErrorToast, showSuccessToast } from '../../ui/toasts/showToast'
import { sessionActionsHeaderMessages as messages } from './messages'

const texts = { ...messages, title: messages.renameTitle, placeholder: messages.renamePlaceholder }

interface Props {
  isOpen: boolean
  session: SessionRecord
  onSessionChange: (change: (session: SessionRecord) => SessionRecord) => void
  onClose: () => void
}

export function RenameDialog({ isOpen, session, onSessionChange, onClose }: Props) {
  const { formatMessage } = useIntl()

  async function save(name: string) {
    // An unchanged name counts as saved, without a request, an event or a toast. It is compared
    // with the stored name, not with the display name that fills the field.
    if (name === session.name) return true
    const sessionId = session.id
    try {
      await renameSession(sessionId, name)
    } catch (error) {
      const reason = getErrorMessage(error, 'Unknown error')
      showErrorToast({ msg: formatMessage(messages.renameFailed, { error: reason }) })
      return false
    }
    // Builds on the record that is current after the request, not on the `session` of this render,
    // so changes made in the meantime survive.
    onSessionChange((current) => ({ ...current, name, user_set_name: true }))
    const renamed = { sessionId, newName: name, userInitiated: true }
    dispatchAppEvent(AppEvents.SESSION_RENAMED, renamed)
    showSuccessToast({ msg: formatMessage(messages.renamed) })
    return true
  }

  return (
    <NameDialog
      isOpen={isOpen}
      name={getSessionDisplayName(session)}
      texts={texts}
      onSave={save}
      onClose={onClose}
    />
  )
}

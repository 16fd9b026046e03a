import { useIntl } from 'react-intl'
import { AppEvents, dispatchAppEvent } from '../../core/appEvents'
import { getErrorMessage } from '../../core/errors'
import { useFrozen } from '../../core/hooks/useFrozen'
import type { SessionListItem } from '../../core/session/sessionList'
import { renameSession } from '../../core/session/sessionOperations'
import { NameDialog } from '../../ui/NameDialog'
import { showErrorToast, showSuccessToast } from '../../ui/toasts/showToast'
import { sessionsMessages as messages } from './messages'

const texts = { ...messages, title: messages.editTitle, placeholder: messages.editPlaceholder }

interface Props {
  /** The dialog is open while this is set. */
  session?: SessionListItem
  onClose: () => void
}

export function EditSessionModal({ session, onClose }: Props) {
  const { formatMessage } = useIntl()
  /** Keeps the name during the dialog's closing animation. */
  const shown = useFrozen(session, !session)

  async function save(newName: string) {
    if (!shown || newName === shown.name.trim()) return true
    try {
      await renameSession(shown.id, newName)
    } catch (error) {
      const reason = getErrorMessage(error, 'Unknown error occurred')
      showErrorToast({ msg: formatMessage(messages.toastUpdateFailed, { error: reason }) })
      return false
    }
    const renamed = { sessionId: shown.id, newName, userInitiated: true }
    dispatchAppEvent(AppEvents.SESSION_RENAMED, renamed)
    showSuccessToast({ msg: formatMessage(messages.toastUpdated) })
    return true
  }

  return (
    <NameDialog
      isOpen={!!session}
      name={shown?.name ?? ''}
      texts={texts}
      onSave={save}
      onClose={onClose}
    />
  )
}

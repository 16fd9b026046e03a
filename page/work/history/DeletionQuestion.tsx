import { useIntl } from 'react-intl'
import { useFrozen } from '../../core/hooks/useFrozen'
import { nameOrUntitled } from '../../core/session/sessionDisplayName'
import type { SessionListItem } from '../../core/session/sessionList'
import { ConfirmationModal } from '../../ui/ConfirmationModal'
import { sessionsMessages as messages } from './messages'

const namedSessions = 5

/** Sessions to delete: that of one card, or all selected ones. */
export type Deletion = { session: SessionListItem } | { selected: readonly SessionListItem[] }

interface Props {
  /** The dialog is open while this is set. */
  deletion?: Deletion
  onConfirm: (deletion: Deletion) => void
  onCancel: () => void
}

export function DeletionQuestion({ deletion, onConfirm, onCancel }: Props) {
  const intl = useIntl()
  const { formatMessage } = intl
  /** Keeps the text during the dialog's closing animation. */
  const shown = useFrozen(deletion, !deletion)
  if (!shown) return null
  const question =
    'session' in shown
      ? {
          title: formatMessage(messages.deleteTitle),
          message: formatMessage(messages.deleteMessage, {
            name: nameOrUntitled(shown.session.name, intl),
          }),
        }
      : {
          title: formatMessage(messages.deleteMultipleTitle),
          message: formatMessage(messages.deleteMultipleMessage, { count: shown.selected.length }),
          detail: <Names sessions={shown.selected} />,
        }
  return (
    <ConfirmationModal
      isOpen={!!deletion}
      {...question}
      confirmLabel={question.title}
      confirmVariant="destructive"
      cancelLabel={formatMessage(messages.cancel)}
      onConfirm={() => deletion && onConfirm(deletion)}
      onCancel={onCancel}
    />
  )
}

function Names({ sessions }: { sessions: readonly SessionListItem[] }) {
  const intl = useIntl()
  return (
    <ul className="list-disc pl-5">
      {sessions.slice(0, namedSessions).map((session) => (
        <li key={session.id} className="[overflow-wrap:anywhere]">
          {nameOrUntitled(session.name, intl)}
        </li>
      ))}
      {sessions.length > namedSessions && <li>…</li>}
    </ul>
  )
}

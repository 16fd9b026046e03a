import { useIntl } from 'react-intl'
import type { ScheduledJob } from '../../../../protocol/records/schedules'
import { useFrozen } from '../../../core/hooks/useFrozen'
import { ConfirmationModal } from '../../../ui/ConfirmationModal'
import { scheduleModalMessages } from '../dialog/messages'
import { schedulesViewMessages as messages, removeScheduleLabel } from './messages'

interface Props {
  /** The dialog is open while this is set. */
  schedule?: ScheduledJob
  onConfirm: (scheduleId: string) => void
  onClose: () => void
}

export function RemovalQuestion({ schedule, onConfirm, onClose }: Props) {
  const { formatMessage } = useIntl()
  /** Keeps the name during the dialog's closing animation. */
  const shown = useFrozen(schedule, !schedule)
  return (
    <ConfirmationModal
      isOpen={!!schedule}
      title={formatMessage(removeScheduleLabel)}
      message={formatMessage(messages.confirmDelete, { id: shown?.id ?? '' })}
      confirmLabel={formatMessage(removeScheduleLabel)}
      confirmVariant="destructive"
      cancelLabel={formatMessage(scheduleModalMessages.cancel)}
      onConfirm={() => {
        if (schedule) onConfirm(schedule.id)
        onClose()
      }}
      onCancel={onClose}
    />
  )
}

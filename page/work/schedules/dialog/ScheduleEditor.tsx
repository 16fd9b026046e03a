import { useState } from 'react'
import type { ScheduledJob } from '../../../../protocol/records/schedules'
import { getErrorMessage } from '../../../core/errors'
import { updateSchedule } from '../schedulesClient'
import { createTrustedSchedule } from './createTrustedSchedule'
import { ScheduleModal, type ScheduleSubmission } from './ScheduleModal'

interface Props {
  isOpen: boolean
  /** Schedule to edit; undefined to create one. */
  schedule?: ScheduledJob
  initialDeepLink?: string
  onClose: () => void
  /** Reloads the list before the dialog closes. */
  reload: () => Promise<void>
  onUpdated: (id: string) => void
  /** Receives the error of a failed update. Without it the dialog shows the error itself. */
  onFailure?: (reason: string) => void
}

/** The schedule dialog, connected to the backend. */
export function ScheduleEditor({ schedule, ...props }: Props) {
  const [isSubmitting, setIsSubmitting] = useState(false)
  const [error, setError] = useState<string>()

  function close() {
    setError(undefined)
    props.onClose()
  }

  async function submit(submission: ScheduleSubmission) {
    setIsSubmitting(true)
    setError(undefined)
    try {
      if (typeof submission !== 'string') {
        if (!(await createTrustedSchedule(submission))) return
      } else if (schedule) {
        await updateSchedule(schedule.id, submission)
        props.onUpdated(schedule.id)
      }
      await props.reload()
      close()
    } catch (error) {
      const reportError = props.onFailure ?? setError
      reportError(getErrorMessage(error))
    } finally {
      setIsSubmitting(false)
    }
  }

  return (
    <ScheduleModal
      isOpen={props.isOpen}
      schedule={schedule}
      initialDeepLink={props.initialDeepLink}
      onSubmit={submit}
      onClose={close}
      isLoadingExternally={isSubmitting}
      apiErrorExternally={error}
    />
  )
}

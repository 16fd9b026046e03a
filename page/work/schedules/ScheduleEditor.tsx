import { useState } from 'react'
import type { ScheduledJob } from '../../../protocol/records/schedules'
import { getErrorMessage } from '../../core/errors'
import { scheduleRecipe } from '../../core/recipes/recipes'
import { askForRecipeTrust } from '../../core/recipes/recipeTrust'
import { ScheduleModal, type ScheduleSubmission } from './dialog/ScheduleModal'
import { createSchedule, resetScheduleRequests, updateSchedule } from './schedulesClient'

interface Props {
  isOpen: boolean
  /** The one to edit; without it a new one is made. */
  schedule?: ScheduledJob
  initialDeepLink?: string
  onClose: () => void
  /** Called before the dialog closes. */
  reload: () => Promise<void>
  onUpdated: (id: string) => void
  /** Told why an update failed, when the dialog isn't to say so itself. */
  onFailure?: (reason: string) => void
}

/** False when the user doesn't trust the recipe: its schedule would run unseen, again and again. */
async function createFrom(submission: Exclude<ScheduleSubmission, string>): Promise<boolean> {
  if (!(await askForRecipeTrust(submission))) return false
  if (submission.sourceType === 'saved') {
    await scheduleRecipe(submission.recipeId, submission.cron)
    resetScheduleRequests()
  } else {
    const { id, recipe, cron } = submission
    await createSchedule({ id, recipe, cron })
  }
  return true
}

/** The schedule dialog, with all that follows from it. */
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
        if (!(await createFrom(submission))) return
      } else if (schedule) {
        await updateSchedule(schedule.id, submission)
        props.onUpdated(schedule.id)
      }
      await props.reload()
      close()
    } catch (error) {
      const tell = props.onFailure ?? setError
      tell(getErrorMessage(error))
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

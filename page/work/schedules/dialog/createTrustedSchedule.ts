import { askForRecipeTrust } from '../../../core/recipes/askForRecipeTrust'
import { scheduleRecipe } from '../../../core/recipes/recipes'
import { createSchedule, resetScheduleRequests } from '../schedulesClient'
import type { ScheduleSubmission } from './ScheduleModal'

/**
 * Creates a schedule after the user has trusted the recipe, since it will run unattended. Returns
 * false when the user refuses.
 */
export async function createTrustedSchedule(
  submission: Exclude<ScheduleSubmission, string>,
): Promise<boolean> {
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

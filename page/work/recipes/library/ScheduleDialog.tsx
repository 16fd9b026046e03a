/*
 * Lets the user pick when a recipe runs by itself, and stores or clears that choice. CronPicker
 * feeds the expression and its validity into local state, and ChangeDialog calls back to save or
 * remove. Both paths wait for scheduleRecipe before they show a toast and call onChanged, so a
 * failed request announces nothing and does not report a change.
 */
import { useState } from 'react'
import { useIntl } from 'react-intl'
import type { SavedRecipe } from '../../../../protocol/records/recipes'
import { askForRecipeTrust } from '../../../core/recipes/askForRecipeTrust'
import { scheduleRecipe } from '../../../core/recipes/recipes'
import { addLabel } from '../../../ui/messages'
import { showSuccessToast } from '../../../ui/toasts/showToast'
import { CronPicker } from '../../schedules/cron/CronPicker'
import { describeRuns } from '../../schedules/cron/describeCron'
import { describeMissingParameter } from '../../schedules/describeMissingParameter'
import { removeScheduleLabel, schedulesViewMessages } from '../../schedules/list/messages'
import { ChangeDialog } from './ChangeDialog'
import { recipesViewMessages as messages } from './messages'

/**
 * Also used by SlashCommandDialog, which lets the recipes page swap one dialog for the other.
 */
export interface RecipeDialogProps {
  entry: SavedRecipe
  onClose: () => void
  /** Called after a change was saved. The parent then closes the dialog. */
  onChanged: () => void
}

/** Sets, changes or removes a recipe's schedule. */
export function ScheduleDialog({ entry, onClose, onChanged }: RecipeDialogProps) {
  const intl = useIntl()
  const { formatMessage } = intl
  // Without a saved expression the title says add instead of edit, the picker gets null and no
  // remove action is offered.
  const { id, schedule_cron: saved } = entry
  const [cron, setCron] = useState(saved ?? '')
  // Turned by CronPicker, and blocks saving while the picked expression is invalid.
  const [isValid, setIsValid] = useState(true)

  async function save() {
    // Checked before the trust question, so the user is not asked about a recipe that cannot be
    // scheduled yet. Throwing rejects the save with the description as its message.
    const missing = describeMissingParameter(entry.recipe, intl)
    if (missing) throw new Error(missing)
    // A refusal ends the save quietly: nothing is stored and onChanged is not called.
    if (!(await askForRecipeTrust(entry))) return
    await scheduleRecipe(id, cron)
    showSuccessToast({
      title: formatMessage(messages.scheduleSavedTitle),
      msg: formatMessage(messages.scheduleSavedMsg, { schedule: describeRuns(cron) }),
    })
    onChanged()
  }
  async function remove() {
    // Null clears the schedule. No trust is asked for, since the recipe will run less, not more.
    await scheduleRecipe(id, null)
    showSuccessToast({
      title: formatMessage(messages.scheduleRemovedTitle),
      msg: formatMessage(messages.scheduleRemovedMsg),
    })
    onChanged()
  }

  return (
    <ChangeDialog
      title={formatMessage(messages.scheduleDialogTitle, {
        action: formatMessage(saved ? schedulesViewMessages.edit : addLabel),
      })}
      canSave={isValid}
      onSave={save}
      onClose={onClose}
      removeLabel={formatMessage(removeScheduleLabel)}
      onRemove={saved ? remove : undefined}
    >
      <CronPicker
        schedule={saved ? { cron: saved } : null}
        onChange={setCron}
        isValid={setIsValid}
      />
    </ChangeDialog>
  )
}

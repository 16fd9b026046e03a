/*
 * Edits the slash command of one recipe. Saving and removing share one function, in which an empty
 * command stands for removal. It asks for trust if a command is being set, stores the result,
 * shows a toast and only then calls onChanged, so a rejected name never looks saved.
 */
import { useState } from 'react'
import { type MessageDescriptor, useIntl } from 'react-intl'
import { askForRecipeTrust } from '../../../core/recipes/askForRecipeTrust'
import { setRecipeSlashCommand } from '../../../core/recipes/recipes'
import { Input } from '../../../ui/Input'
import { showSuccessToast } from '../../../ui/toasts/showToast'
import { ChangeDialog } from './ChangeDialog'
import { recipesViewMessages as messages } from './messages'
import type { RecipeDialogProps } from './ScheduleDialog'

/** Sets the slash command that runs a recipe in any chat. The backend checks the name. */
export function SlashCommandDialog({ entry, onClose, onChanged }: RecipeDialogProps) {
  const { formatMessage } = useIntl()
  // The stored command decides whether removal is offered, whatever the field holds at the moment.
  const { id, slash_command: saved } = entry
  // Kept without the leading slash, which is drawn beside the field. Typing daily stores "daily"
  // and the hint reads "Use /daily in any chat to run this recipe".
  const [command, setCommand] = useState(saved ?? '')

  // The parameter hides the state of the same name on purpose of removal: the remove button passes
  // an empty string, so text still in the field is ignored.
  async function change(command: string, title: MessageDescriptor) {
    // The command runs the recipe without any question.
    if (command && !(await askForRecipeTrust(entry))) return
    // An empty string becomes null, so clearing the field and saving removes the command just as
    // the remove button does.
    await setRecipeSlashCommand(id, command || null)
    showSuccessToast({
      title: formatMessage(title),
      msg: command
        ? formatMessage(messages.slashCommandSavedMsg, { command })
        : formatMessage(messages.slashCommandRemovedMsg),
    })
    onChanged()
  }

  return (
    <ChangeDialog
      title={formatMessage(messages.slashCommandTitle)}
      onSave={() => change(command, messages.slashCommandSavedTitle)}
      onClose={onClose}
      removeLabel={formatMessage(messages.remove)}
      onRemove={saved ? () => change('', messages.slashCommandRemovedTitle) : undefined}
    >
      <p className="text-sm text-text-quiet">{formatMessage(messages.slashCommandDescription)}</p>
      <div className="flex items-center gap-2">
        <span aria-hidden className="text-text-quiet">
          /
        </span>
        <Input
          aria-label={formatMessage(messages.slashCommandTitle)}
          placeholder={formatMessage(messages.slashCommandPlaceholder)}
          autoComplete="off"
          spellCheck={false}
          value={command}
          onChange={(event) => setCommand(event.target.value)}
        />
      </div>
      <p className="min-h-4 text-text-quiet text-xs">
        {command && formatMessage(messages.slashCommandUsageHint, { command })}
      </p>
    </ChangeDialog>
  )
}

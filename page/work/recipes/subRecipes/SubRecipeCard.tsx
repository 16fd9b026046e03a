/*
 * Shows one sub-recipe entry with its name, path, optional details and buttons to edit and delete
 * it. It has no state of its own: clicks go to callbacks of the parent, which owns the list.
 */
import { Pencil, Trash2 } from 'lucide-react'
import { useIntl } from 'react-intl'
import type { SubRecipe } from '../../../../protocol/records/recipes'
import { Button } from '../../../ui/Button'
import { TooltipWrapper } from '../../../ui/TooltipWrapper'
import { subRecipeEditorMessages as messages } from './messages'

interface Props {
  subRecipe: SubRecipe
  onEdit: () => void
  onDelete: () => void
}

export function SubRecipeCard({ subRecipe, onEdit, onDelete }: Props) {
  const { formatMessage } = useIntl()
  const { name, path, description, sequential_when_repeated, values } = subRecipe
  // An entry without values gives an empty list, which leaves out the whole block of values below.
  const entries = Object.entries(values ?? {})
  // Both buttons are drawn from this list. A label serves as the tooltip, the accessible name and
  // the React key, so the two must differ: for 'scan' they are 'Edit subrecipe scan' and 'Delete
  // subrecipe scan' by default.
  const actions = [
    { label: formatMessage(messages.editSubrecipe, { name }), icon: Pencil, run: onEdit },
    { label: formatMessage(messages.deleteSubrecipe, { name }), icon: Trash2, run: onDelete },
  ]
  return (
    <div className="flex items-start gap-2 rounded-md border border-border-primary p-3 text-sm [overflow-wrap:anywhere]">
      <div className="flex min-w-0 flex-1 flex-col gap-1">
        <p className="flex flex-wrap items-center gap-2 font-medium">
          {name}
          {sequential_when_repeated && (
            <span className="rounded-full bg-background-tertiary px-2 font-normal text-xs leading-5">
              {formatMessage(messages.sequential)}
            </span>
          )}
        </p>
        <p className="text-text-quiet text-xs">{path}</p>
        {description && <p>{description}</p>}
        {entries.length > 0 && (
          <div className="flex flex-wrap items-center gap-1 text-xs">
            <span className="text-text-quiet">{formatMessage(messages.preconfiguredValues)}</span>
            {entries.map(([key, value]) => (
              <code key={key} className="rounded bg-background-secondary px-1.5 py-0.5">
                {key}: {value}
              </code>
            ))}
          </div>
        )}
      </div>
      {actions.map(({ label, icon: Icon, run }) => (
        <TooltipWrapper key={label} tooltipContent={label}>
          <Button variant="ghost" shape="round" size="sm" aria-label={label} onClick={run}>
            <Icon />
          </Button>
        </TooltipWrapper>
      ))}
    </div>
  )
}

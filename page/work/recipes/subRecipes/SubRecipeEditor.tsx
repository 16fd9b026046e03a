/*
 * Edits a list of sub-recipes that the parent owns and gets back as a new array on each change. A
 * single state value tells which dialog is open, so creating, adding and editing exclude each
 * other. Saved entries go through put, which refuses a taken name before it calls onChange.
 */
import { useRef, useState } from 'react'
import { useIntl } from 'react-intl'
import type { SubRecipe } from '../../../../protocol/records/recipes'
import { useStableCallback } from '../../../core/hooks/useStableCallback'
import { Button } from '../../../ui/Button'
import { showErrorToast } from '../../../ui/toasts/showToast'
import { Heading } from '../editor/fields/Heading'
import { CreateSubRecipeInline } from './CreateSubRecipeInline'
import { subRecipeEditorMessages as messages } from './messages'
import { SubRecipeCard } from './SubRecipeCard'
import { SubRecipeModal } from './SubRecipeModal'

interface Props {
  subRecipes: readonly SubRecipe[]
  onChange: (subRecipes: SubRecipe[]) => void
}

/** Lists a recipe's sub-recipes, which the agent can call as tools. Their names must be unique. */
export function SubRecipeEditor({ subRecipes, onChange }: Props) {
  const { formatMessage } = useIntl()
  // `editedAt` is an index into `subRecipes`; undefined means that no dialog is open.
  const [openDialog, setOpenDialog] = useState<'create' | 'add' | { editedAt: number }>()
  const addButton = useRef<HTMLButtonElement>(null)
  const closeDialog = () => setOpenDialog(undefined)
  /** Closes only the creation dialog: another one may have been opened during a slow creation. */
  const closeCreation = () => setOpenDialog((open) => (open === 'create' ? undefined : open))
  // Called after an awaited save, by a render that may be outdated by then. A plain closure would
  // add the entry to that render's list and drop later changes.
  const addCreated = useStableCallback((subRecipe: SubRecipe) => void put(subRecipe))
  // Compared with undefined below, as 0 is a valid index. When adding, undefined makes put use its
  // default position, the end of the list.
  const editedAt = typeof openDialog === 'object' ? openDialog.editedAt : undefined

  /** Adds or replaces a sub-recipe. Returns false when another one has the same name. */
  function put(subRecipe: SubRecipe, position = subRecipes.length): boolean {
    const { name } = subRecipe
    // Skips the entry's own position, so that an edit may keep its name.
    if (subRecipes.some((other, index) => index !== position && other.name === name)) {
      showErrorToast({
        title: formatMessage(messages.duplicateName),
        msg: formatMessage(messages.duplicateNameMsg, { name }),
      })
      return false
    }
    // In a list of three, position 1 replaces the second entry, while position 3 leaves the last
    // slice empty and appends.
    onChange([...subRecipes.slice(0, position), subRecipe, ...subRecipes.slice(position + 1)])
    return true
  }

  return (
    <section className="flex flex-col gap-2">
      <div className="flex flex-wrap items-start justify-between gap-2">
        <div className="min-w-60 flex-1">
          <Heading label={messages.label} description={messages.description} />
        </div>
        <div className="flex flex-wrap gap-2">
          <Button variant="outline" size="xs" onClick={() => setOpenDialog('create')}>
            {formatMessage(messages.createNew)}
          </Button>
          <Button ref={addButton} variant="outline" size="xs" onClick={() => setOpenDialog('add')}>
            {formatMessage(messages.addExisting)}
          </Button>
        </div>
      </div>
      {subRecipes.map((subRecipe, index) => (
        <SubRecipeCard
          key={index}
          subRecipe={subRecipe}
          onEdit={() => setOpenDialog({ editedAt: index })}
          onDelete={() => {
            onChange(subRecipes.filter((other) => other !== subRecipe))
            // The clicked button goes away with its card, so the focus moves to one that stays.
            addButton.current?.focus()
          }}
        />
      ))}
      <SubRecipeModal
        isOpen={openDialog === 'add' || editedAt !== undefined}
        subRecipe={editedAt === undefined ? undefined : subRecipes[editedAt]}
        onClose={closeDialog}
        onSave={(subRecipe) => put(subRecipe, editedAt)}
      />
      <CreateSubRecipeInline
        isOpen={openDialog === 'create'}
        existingSubRecipes={subRecipes}
        onClose={closeCreation}
        onSubRecipeSaved={addCreated}
      />
    </section>
  )
}

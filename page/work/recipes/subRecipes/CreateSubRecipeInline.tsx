/*
 * Shows a dialog that saves a new recipe and hands the caller a sub-recipe entry pointing to its
 * file. The draft is state of this component, which its parent keeps mounted while the dialog is
 * closed, so the input survives closing and reopening. On submit the name is compared with the
 * existing entries, then the recipe is saved, and the path returned by the save goes into the new
 * entry.
 */
import { LoaderCircle } from 'lucide-react'
import { useState } from 'react'
import { useIntl } from 'react-intl'
import type { SubRecipe } from '../../../../protocol/records/recipes'
import { getErrorMessage } from '../../../core/errors'
import { isFilled } from '../../../core/isFilled'
import { saveRecipe } from '../../../core/recipes/recipes'
import { Button } from '../../../ui/Button'
import { TextAreaField, TextField } from '../../../ui/TextField'
import { showErrorToast, showSuccessToast } from '../../../ui/toasts/showToast'
import { useUnsavedQuestion } from '../../../ui/useUnsavedQuestion'
import { createSubRecipeInlineMessages as messages } from './messages'
import { SubRecipeDialogLayout } from './SubRecipeDialogLayout'
import { requiredForNew, toDraft, toSubRecipe } from './subRecipeDraft'

interface Props {
  isOpen: boolean
  onClose: () => void
  onSubRecipeSaved: (subRecipe: SubRecipe) => void
  existingSubRecipes?: readonly SubRecipe[]
}

/**
 * One shared object serves as the initial state, as the baseline for unsaved input and as the
 * value to reset to.
 */
const emptyDraft = { ...toDraft(), title: '', recipeDescription: '', instructions: '' }

/** Creates a small recipe to use as a sub-recipe. Keeps the input when closed before that. */
export function CreateSubRecipeInline(props: Props) {
  const { isOpen, onClose, onSubRecipeSaved, existingSubRecipes = [] } = props
  const { formatMessage } = useIntl()
  const [draft, setDraft] = useState(emptyDraft)
  const [isCreating, setIsCreating] = useState(false)
  // Merges into the latest state, so two changes made before the next render both take effect.
  const change = (changed: Partial<typeof draft>) => setDraft((now) => ({ ...now, ...changed }))
  // Only for leaving the screen: closing the dialog keeps the input.
  const { question } = useUnsavedQuestion(
    () => isOpen && JSON.stringify(draft) !== JSON.stringify(emptyDraft),
    onClose,
  )
  // Turns false during a save, which disables the button and makes create() return early, so a
  // second submit can't save the recipe twice.
  const canSubmit = !isCreating && requiredForNew.every((field) => isFilled(draft[field]))

  async function create() {
    if (!canSubmit) return
    const name = draft.name.trim()
    // Checked before saving, so that a taken name leaves no recipe file behind. The match is exact
    // after trimming: ' scan ' collides with 'scan', but 'Scan' doesn't.
    if (existingSubRecipes.some((other) => other.name === name)) {
      showErrorToast({
        title: formatMessage(messages.duplicateName),
        msg: formatMessage(messages.duplicateNameMsg, { name }),
      })
      return
    }
    setIsCreating(true)
    try {
      const title = draft.title.trim()
      const { filePath } = await saveRecipe({
        version: '1.0.0',
        title,
        description: draft.recipeDescription.trim(),
        instructions: draft.instructions.trim(),
      })
      showSuccessToast({ title, msg: formatMessage(messages.createdSuccess) })
      onSubRecipeSaved(toSubRecipe(draft, filePath))
      onClose()
      // The user may close the dialog, reopen it and type on while the save runs. `draft` is the
      // object this call started with, so the input is cleared only if nothing has replaced it
      // since; newer input is kept.
      setDraft((now) => (now === draft ? emptyDraft : now))
    } catch (error) {
      console.error('Failed to save subrecipe:', error)
      showErrorToast({
        title: formatMessage(messages.saveFailed),
        msg: formatMessage(messages.saveFailedMsg, {
          error: getErrorMessage(error, 'Unknown error'),
        }),
      })
    } finally {
      // Runs after a failure too. The draft is still there then, so the user can try again.
      setIsCreating(false)
    }
  }

  // Must stay below the hooks, which React needs to run in the same order on each render.
  if (!isOpen) return null
  return (
    <SubRecipeDialogLayout
      title={messages.title}
      texts={messages}
      draft={draft}
      onChange={change}
      onCancel={onClose}
      onDismiss={onClose}
      onSubmit={create}
      submitButton={
        <Button type="submit" disabled={!canSubmit}>
          {isCreating && <LoaderCircle className="animate-spin" />}
          {formatMessage(isCreating ? messages.creating : messages.createAndAdd)}
        </Button>
      }
    >
      <TextField
        required
        label={formatMessage(messages.recipeTitleLabel)}
        placeholder={formatMessage(messages.recipeTitlePlaceholder)}
        spellCheck
        value={draft.title}
        onChange={(title) => change({ title })}
      />
      <TextField
        required
        label={formatMessage(messages.recipeDescriptionLabel)}
        placeholder={formatMessage(messages.recipeDescriptionPlaceholder)}
        spellCheck
        value={draft.recipeDescription}
        onChange={(recipeDescription) => change({ recipeDescription })}
      />
      <TextAreaField
        required
        label={formatMessage(messages.instructionsLabel)}
        placeholder={formatMessage(messages.instructionsPlaceholder)}
        rows={8}
        className="font-mono"
        value={draft.instructions}
        onChange={(instructions) => change({ instructions })}
      />
      <TextAreaField
        label={formatMessage(messages.toolDescriptionLabel)}
        placeholder={formatMessage(messages.toolDescriptionPlaceholder)}
        rows={2}
        value={draft.description}
        onChange={(description) => change({ description })}
      />
      {question}
    </SubRecipeDialogLayout>
  )
}

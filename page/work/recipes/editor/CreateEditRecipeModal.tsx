/*
 * Holds the form state of a recipe editor and turns it into a recipe on each change. Edits go
 * through `form.change` into the values, and the values, once complete, become `currentRecipe`,
 * which feeds both the link panel and the two save buttons. Saving ends in onClose(true). Other
 * ways out pass through `leave`, which asks first if there are unsaved changes and then calls
 * onClose(false).
 */
import { BookOpen } from 'lucide-react'
import { type RefObject, useCallback, useMemo, useState } from 'react'
import { useIntl } from 'react-intl'
import type { Recipe } from '../../../../protocol/records/recipes'
import { useKeptState } from '../../../core/hooks/useKeptState'
import { Button } from '../../../ui/Button'
import {
  Dialog,
  DialogContent,
  DialogDescription,
  DialogFooter,
  DialogHeader,
  DialogTitle,
  focusFirstField,
} from '../../../ui/Dialog'
import { ScrollingFields } from '../../../ui/ScrollingFields'
import { useUnsavedQuestion } from '../../../ui/useUnsavedQuestion'
import { recipesGuide } from '../recipesGuide'
import { createEditRecipeMessages as messages } from './messages'
import { RecipeFormFields } from './RecipeFormFields'
import { RecipeLinkPanel } from './RecipeLinkPanel'
import {
  buildRecipeFromForm,
  isFormComplete,
  type RecipeForm,
  type RecipeFormState,
  recipeToFormState,
} from './recipeForm'
import { createTemplateParameter, syncTemplateParameters } from './templateParameters'
import { useRecipeSave } from './useRecipeSave'

interface Props {
  isOpen: boolean
  /** Receives whether the recipe was saved. */
  onClose: (isSaved: boolean) => void
  recipe?: Recipe
  /** Id of the saved recipe to overwrite. */
  recipeId?: string
  /**
   * Only changes the title and the subtitle here. Which saved recipe is overwritten depends on
   * recipeId.
   */
  isCreateMode?: boolean
  /** Keeps unsaved input, so that the dialog can be restored after it was unmounted. */
  draft?: RefObject<RecipeFormState | null>
}

/** Dialog that creates a recipe or edits a saved one. */
export const CreateEditRecipeModal = ({ isOpen, ...editor }: Props) =>
  isOpen && <OpenEditor {...editor} />

/**
 * A component of its own, so that it is mounted only while the dialog is open. Each opening thus
 * starts from the given recipe or the draft, not from the last input.
 */
function OpenEditor(props: Omit<Props, 'isOpen'>) {
  const { onClose, recipe, recipeId, isCreateMode = false, draft } = props
  const intl = useIntl()
  const { formatMessage } = intl
  // Taken once, as the state against which changes are measured. A later change of the recipe prop
  // doesn't reset the form.
  const [initial] = useState(() => recipeToFormState(recipe))
  const [values, setValues] = useKeptState(draft, initial)
  const { isSaving, save } = useRecipeSave(recipeId, recipe, () => onClose(true))
  // Compares contents, so a title that is changed and then restored asks nothing.
  const { leave, question } = useUnsavedQuestion(
    () => JSON.stringify(values) !== JSON.stringify(initial),
    () => onClose(false),
    { outlivesScreen: draft !== undefined },
  )
  // Needs a stable identity, as the memo below depends on it and would otherwise build a new
  // recipe on each render.
  const createParameter = useCallback((key: string) => createTemplateParameter(key, intl), [intl])
  /** Syncs the parameters here too, since the link below is shown while the user still types. */
  const currentRecipe = useMemo(() => {
    // Undefined stands for an incomplete form: it hides the link panel and disables both save
    // buttons.
    if (!isFormComplete(values)) return undefined
    // The synced parameters go into the built recipe only. Writing them to the form here would
    // create parameters from half-typed placeholders.
    const parameters = syncTemplateParameters(values, values.parameters, createParameter)
    return buildRecipeFromForm({ ...values, parameters }, recipe)
  }, [values, recipe, createParameter])

  const form: RecipeForm = {
    values,
    // A function receives the latest values, not those of the render in which it was created. A
    // result that arrives late can thus add to a list that has changed since. Fields that the
    // change doesn't name stay as they are.
    change: (change) =>
      setValues((now) => ({ ...now, ...(typeof change === 'function' ? change(now) : change) })),
  }
  const isIdle = currentRecipe !== undefined && !isSaving
  // `open` is constant because closing means that the parent unmounts this component. Requests to
  // close are ignored while a save is running.
  return (
    <Dialog open onOpenChange={(open) => !open && !isSaving && leave()}>
      <DialogContent
        className="flex h-[94dvh] flex-col sm:max-w-4xl"
        onOpenAutoFocus={focusFirstField}
        onPointerDownOutside={(event) => event.preventDefault()}
      >
        <DialogHeader className="pr-6">
          <DialogTitle className="flex items-center gap-2">
            <BookOpen className="size-5 shrink-0" />
            {formatMessage(
              isCreateMode ? messages.createRecipeTitle : messages.viewEditRecipeTitle,
            )}
          </DialogTitle>
          <DialogDescription>
            {formatMessage(isCreateMode ? messages.createSubtitle : messages.editSubtitle)}{' '}
            <a
              href={recipesGuide}
              target="_blank"
              rel="noopener noreferrer"
              className="text-text-primary underline underline-offset-4"
            >
              {formatMessage(messages.learnMore)}
            </a>
          </DialogDescription>
        </DialogHeader>
        <ScrollingFields>
          {/* Blocks input while saving, since the dialog then closes and would lose it. */}
          <div inert={isSaving}>
            <RecipeFormFields form={form} createParameter={createParameter} />
          </div>
          {currentRecipe && <RecipeLinkPanel recipe={currentRecipe} />}
        </ScrollingFields>
        <DialogFooter className="mt-auto">
          <Button variant="ghost" className="sm:mr-auto" disabled={isSaving} onClick={leave}>
            {formatMessage(messages.close)}
          </Button>
          <Button
            variant="outline"
            disabled={!isIdle}
            onClick={() => currentRecipe && save(currentRecipe, 'save')}
          >
            {formatMessage(isSaving ? messages.saving : messages.saveRecipe)}
          </Button>
          <Button
            disabled={!isIdle}
            onClick={() => currentRecipe && save(currentRecipe, 'saveAndRun')}
          >
            {formatMessage(isSaving ? messages.saving : messages.saveAndRunRecipe)}
          </Button>
        </DialogFooter>
      </DialogContent>
      {question}
    </Dialog>
  )
}

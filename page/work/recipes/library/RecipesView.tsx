/*
 * Shows the saved recipes under a search box and routes what the user does with a card to the code
 * that carries it out. RecipeList reports an action name with its recipe, and a handler table
 * turns that into a chat start, a copy, an export, a deletion or an open dialog. The recipe being
 * edited lives in a store outside the component, while the import and change dialogs are held in
 * local state. Changes made through the editor, an import or a change dialog end in a reload, so
 * the cards show the stored values again.
 */
import { ExternalLink, Plus } from 'lucide-react'
import { useState } from 'react'
import { useIntl } from 'react-intl'
import type { SavedRecipe } from '../../../../protocol/records/recipes'
import { useStableCallback } from '../../../core/hooks/useStableCallback'
import { useStore } from '../../../core/store'
import { getDefaultWorkingDir } from '../../../shell/navigation/newChatWorkingDir'
import { Button, buttonVariants } from '../../../ui/Button'
import { PageContent, PageHeader, PageShell } from '../../../ui/PageShell'
import { findShortcutLabel } from '../../../ui/search/findShortcutLabel'
import { SearchContainer } from '../../../ui/search/SearchContainer'
import { useKeptTerm } from '../../../ui/search/useKeptTerm'
import { planNextFocus } from '../../../ui/takeOverFocus'
import { CreateEditRecipeModal } from '../editor/CreateEditRecipeModal'
import { closeRecipeEditor, openRecipeEditor, unsavedRecipe } from '../editor/unsavedRecipe'
import { ImportRecipeButton } from '../import/ImportRecipeButton'
import { ImportRecipeModal } from '../import/ImportRecipeModal'
import { recipesGuide } from '../recipesGuide'
import { useRecipeStart } from '../start/useRecipeStart'
import { recipesViewMessages as messages } from './messages'
import { findRecipeCard } from './RecipeCard'
import type { RecipeAction } from './RecipeCardButtons'
import { RecipeList } from './RecipeList'
import { ScheduleDialog } from './ScheduleDialog'
import { SlashCommandDialog } from './SlashCommandDialog'
import { useRecipeLibrary } from './useRecipeLibrary'
import { useRecipeSharing } from './useRecipeSharing'

/**
 * Maps the value in changed.by to a dialog component. Both take the same props, so the page can
 * render either one through a single variable.
 */
const changeDialogs = { schedule: ScheduleDialog, slashCommand: SlashCommandDialog }

/** Page with the user's saved recipes, to run, edit and share. */
export function RecipesView() {
  const { formatMessage } = useIntl()
  const { recipes, error, load, retry, remove } = useRecipeLibrary()
  const { startingId, start } = useRecipeStart()
  const { copyDeeplink, copyYaml, exportToFile } = useRecipeSharing()
  // Undefined while no recipe is open in the editor. An open recipe without a saved part is a new
  // one, which puts the modal in create mode.
  const { open: edited } = useStore(unsavedRecipe)
  const [searchTerm, setSearchTerm] = useKeptTerm()
  const [isImporting, setIsImporting] = useState(false)
  // Which change dialog is open and for which recipe, or undefined for none. Each opening stores a
  // new object, so two openings for the same recipe still differ when compared by reference.
  const [changed, setChanged] = useState<{ by: keyof typeof changeDialogs; entry: SavedRecipe }>()
  const ChangeDialog = changed && changeDialogs[changed.by]

  // The Record type makes the compiler demand a handler for each RecipeAction, so a new action
  // cannot be added without deciding here what it does.
  const handlers: Record<RecipeAction, (entry: SavedRecipe) => unknown> = {
    slashCommand: (entry) => setChanged({ by: 'slashCommand', entry }),
    schedule: (entry) => setChanged({ by: 'schedule', entry }),
    use: ({ id }) => start(id),
    // Passes only the id, so the new window gets no copy of the recipe from this page.
    openInNewWindow: ({ id }) =>
      hostBridge.createChatWindow({ dir: getDefaultWorkingDir(), viewType: 'pair', recipeId: id }),
    edit: openRecipeEditor,
    copyDeeplink: ({ recipe }) => copyDeeplink(recipe),
    copyYaml: ({ recipe }) => copyYaml(recipe),
    exportToFile: ({ recipe }) => exportToFile(recipe),
    async delete(entry) {
      // Has to run before the removal: remove reloads the list before it resolves, and by then the
      // card that the next focus is worked out from may be gone.
      const moveFocus = planNextFocus(findRecipeCard(entry.id))
      // A cancelled or failed deletion gives false, and focus is then left alone because the card
      // is still wanted.
      if (await remove(entry)) moveFocus()
    },
  }
  // The handlers object is rebuilt on each render, so the list gets this one callback, which looks
  // up the action when it is called.
  const onAction = useStableCallback((action: RecipeAction, entry: SavedRecipe) =>
    handlers[action](entry),
  )

  return (
    <PageShell>
      <PageHeader
        title={formatMessage(messages.recipesTitle)}
        description={formatMessage(messages.recipesDescription, { shortcut: findShortcutLabel() })}
      >
        <Button variant="outline" size="sm" onClick={() => openRecipeEditor()}>
          <Plus />
          {formatMessage(messages.createRecipe)}
        </Button>
        <ImportRecipeButton onClick={() => setIsImporting(true)} />
        <a
          href={recipesGuide}
          target="_blank"
          rel="noopener noreferrer"
          className={buttonVariants({ variant: 'ghost', size: 'sm' })}
        >
          {formatMessage(messages.browseRecipes)}
          <ExternalLink />
        </a>
      </PageHeader>
      <PageContent>
        <SearchContainer
          placeholder={formatMessage(messages.searchRecipesPlaceholder)}
          initialTerm={searchTerm}
          onSearch={setSearchTerm}
          showCaseSensitive={false}
        >
          <RecipeList
            recipes={recipes}
            error={error}
            searchTerm={searchTerm}
            startingId={startingId}
            onAction={onAction}
            onRetry={retry}
          />
        </SearchContainer>
      </PageContent>
      <CreateEditRecipeModal
        isOpen={edited !== undefined}
        isCreateMode={!edited?.saved}
        recipe={edited?.saved?.recipe}
        recipeId={edited?.saved?.id}
        draft={edited?.draft}
        // Reloads even if nothing was saved, since the editor can have created sub-recipes.
        onClose={() => {
          // Names the recipe that this render was showing, so that closing it can be told apart
          // from closing another one opened since.
          closeRecipeEditor(edited)
          void load()
        }}
      />
      <ImportRecipeModal
        isOpen={isImporting}
        onClose={() => setIsImporting(false)}
        onSuccess={load}
      />
      {ChangeDialog && (
        <ChangeDialog
          entry={changed.entry}
          onClose={() => setChanged(undefined)}
          onChanged={() => {
            // Closes only this dialog: the user may have opened another one during a slow change.
            setChanged((open) => (open === changed ? undefined : open))
            // Runs even if another dialog has been opened meanwhile, because the saved change has
            // to reach the cards either way.
            void load()
          }}
        />
      )}
    </PageShell>
  )
}

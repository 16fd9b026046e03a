/*
 * Holds the texts of the recipes page and its dialogs as react-intl descriptors, which components
 * pass to formatMessage. react-intl looks up a translation by id and falls back to defaultMessage
 * if the locale has none. Fixed texts are declared together through defineMessages, while a text
 * with a placeholder gets its own defineMessage call that types the values it needs. Both kinds
 * are merged into one object, so callers use them alike.
 */
import { defineMessage, defineMessages, type MessageValue } from 'react-intl'

/**
 * Each id is "recipesView." plus the property name, and changing an id cuts the text off from
 * translations stored under the old one. A placeholder must have the same name in the text, in the
 * type argument and in the values passed by the caller. For example, slashCommandSavedMsg with the
 * command "daily" gives "Use /daily to run this recipe": the slash is part of the text, so the
 * command is passed without it. The schedule placeholders stand at the end of a sentence, as in
 * "Recipe will run {schedule}", so their value has to read as its continuation.
 */
export const recipesViewMessages = {
  ...defineMessages({
    addSchedule: { id: 'recipesView.addSchedule', defaultMessage: 'Add schedule' },
    addSlashCommand: { id: 'recipesView.addSlashCommand', defaultMessage: 'Add slash command' },
    adjustSearchTerms: {
      id: 'recipesView.adjustSearchTerms',
      defaultMessage: 'Try adjusting your search terms',
    },
    allFiles: { id: 'recipesView.allFiles', defaultMessage: 'All Files' },
    browseRecipes: { id: 'recipesView.browseRecipes', defaultMessage: 'Browse Recipes' },
    cancel: { id: 'recipesView.cancel', defaultMessage: 'Cancel' },
    copyDeeplink: { id: 'recipesView.copyDeeplink', defaultMessage: 'Copy Deeplink' },
    copyDeeplinkFailedMsg: {
      id: 'recipesView.copyDeeplinkFailedMsg',
      defaultMessage: 'Failed to copy deeplink to clipboard',
    },
    copyFailedTitle: { id: 'recipesView.copyFailedTitle', defaultMessage: 'Copy failed' },
    copyYaml: { id: 'recipesView.copyYaml', defaultMessage: 'Copy YAML' },
    copyYamlFailedMsg: {
      id: 'recipesView.copyYamlFailedMsg',
      defaultMessage: 'Failed to copy recipe YAML to clipboard',
    },
    createRecipe: { id: 'recipesView.createRecipe', defaultMessage: 'Create Recipe' },
    deeplinkCopiedMsg: {
      id: 'recipesView.deeplinkCopiedMsg',
      defaultMessage: 'Recipe deeplink has been copied to clipboard',
    },
    deeplinkCopiedTitle: {
      id: 'recipesView.deeplinkCopiedTitle',
      defaultMessage: 'Deeplink copied',
    },
    deleteRecipe: { id: 'recipesView.deleteRecipe', defaultMessage: 'Delete recipe' },
    deleteRecipeDetail: {
      id: 'recipesView.deleteRecipeDetail',
      defaultMessage: 'Recipe file will be deleted.',
    },
    deleteRecipeTitle: { id: 'recipesView.deleteRecipeTitle', defaultMessage: 'Delete Recipe' },
    editRecipe: { id: 'recipesView.editRecipe', defaultMessage: 'Edit recipe' },
    editSchedule: { id: 'recipesView.editSchedule', defaultMessage: 'Edit schedule' },
    editSlashCommand: { id: 'recipesView.editSlashCommand', defaultMessage: 'Edit slash command' },
    errorLoadingRecipes: {
      id: 'recipesView.errorLoadingRecipes',
      defaultMessage: 'Error Loading Recipes',
    },
    exportFailedMsg: {
      id: 'recipesView.exportFailedMsg',
      defaultMessage: 'Failed to export recipe to file',
    },
    exportFailedTitle: { id: 'recipesView.exportFailedTitle', defaultMessage: 'Export failed' },
    exportRecipeDialogTitle: {
      id: 'recipesView.exportRecipeDialogTitle',
      defaultMessage: 'Export Recipe',
    },
    noMatchingRecipes: {
      id: 'recipesView.noMatchingRecipes',
      defaultMessage: 'No matching recipes found',
    },
    noSavedRecipes: { id: 'recipesView.noSavedRecipes', defaultMessage: 'No saved recipes' },
    noSavedRecipesDescription: {
      id: 'recipesView.noSavedRecipesDescription',
      defaultMessage: 'Saved recipes will show up here.',
    },
    openInNewWindow: { id: 'recipesView.openInNewWindow', defaultMessage: 'Open in new window' },
    recipeDeletedSuccess: {
      id: 'recipesView.recipeDeletedSuccess',
      defaultMessage: 'Recipe deleted successfully',
    },
    recipeExportedTitle: {
      id: 'recipesView.recipeExportedTitle',
      defaultMessage: 'Recipe exported',
    },
    recipesTitle: { id: 'recipesView.recipesTitle', defaultMessage: 'Recipes' },
    remove: { id: 'recipesView.remove', defaultMessage: 'Remove' },
    save: { id: 'recipesView.save', defaultMessage: 'Save' },
    scheduleRemovedMsg: {
      id: 'recipesView.scheduleRemovedMsg',
      defaultMessage: 'Recipe will no longer run automatically',
    },
    scheduleRemovedTitle: {
      id: 'recipesView.scheduleRemovedTitle',
      defaultMessage: 'Schedule removed',
    },
    scheduleSavedTitle: { id: 'recipesView.scheduleSavedTitle', defaultMessage: 'Schedule saved' },
    searchRecipesPlaceholder: {
      id: 'recipesView.searchRecipesPlaceholder',
      defaultMessage: 'Search recipes...',
    },
    shareRecipe: { id: 'recipesView.shareRecipe', defaultMessage: 'Share recipe' },
    slashCommandDescription: {
      id: 'recipesView.slashCommandDescription',
      defaultMessage: 'Set a slash command to quickly run this recipe from any chat',
    },
    slashCommandPlaceholder: {
      id: 'recipesView.slashCommandPlaceholder',
      defaultMessage: 'command-name',
    },
    slashCommandRemovedMsg: {
      id: 'recipesView.slashCommandRemovedMsg',
      defaultMessage: 'Recipe slash command has been removed',
    },
    slashCommandRemovedTitle: {
      id: 'recipesView.slashCommandRemovedTitle',
      defaultMessage: 'Slash command removed',
    },
    slashCommandSavedTitle: {
      id: 'recipesView.slashCommandSavedTitle',
      defaultMessage: 'Slash command saved',
    },
    slashCommandTitle: { id: 'recipesView.slashCommandTitle', defaultMessage: 'Slash Command' },
    tryAgain: { id: 'recipesView.tryAgain', defaultMessage: 'Try Again' },
    useRecipe: { id: 'recipesView.useRecipe', defaultMessage: 'Use recipe' },
    yamlCopiedMsg: {
      id: 'recipesView.yamlCopiedMsg',
      defaultMessage: 'Recipe YAML has been copied to clipboard',
    },
    yamlCopiedTitle: { id: 'recipesView.yamlCopiedTitle', defaultMessage: 'YAML copied' },
    yamlFiles: { id: 'recipesView.yamlFiles', defaultMessage: 'YAML Files' },
  }),
  deleteRecipeConfirm: defineMessage<{ title: MessageValue }>({
    id: 'recipesView.deleteRecipeConfirm',
    defaultMessage: 'Are you sure you want to delete "{title}"?',
  }),
  recipeExportedMsg: defineMessage<{ filePath: MessageValue }>({
    id: 'recipesView.recipeExportedMsg',
    defaultMessage: 'Recipe saved to {filePath}',
  }),
  recipesDescription: defineMessage<{ shortcut: MessageValue }>({
    id: 'recipesView.recipesDescription',
    defaultMessage:
      'View and manage your saved recipes to quickly start new sessions with predefined configurations. {shortcut} to search.',
  }),
  runs: defineMessage<{ schedule: MessageValue }>({
    id: 'recipesView.runs',
    defaultMessage: 'Runs {schedule}',
  }),
  scheduleDialogTitle: defineMessage<{ action: MessageValue }>({
    id: 'recipesView.scheduleDialogTitle',
    defaultMessage: '{action} Schedule',
  }),
  scheduleSavedMsg: defineMessage<{ schedule: MessageValue }>({
    id: 'recipesView.scheduleSavedMsg',
    defaultMessage: 'Recipe will run {schedule}',
  }),
  slashCommandSavedMsg: defineMessage<{ command: MessageValue }>({
    id: 'recipesView.slashCommandSavedMsg',
    defaultMessage: 'Use /{command} to run this recipe',
  }),
  slashCommandUsageHint: defineMessage<{ command: MessageValue }>({
    id: 'recipesView.slashCommandUsageHint',
    defaultMessage: 'Use /{command} in any chat to run this recipe',
  }),
}

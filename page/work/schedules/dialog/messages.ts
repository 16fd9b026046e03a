import { defineMessage, defineMessages, type MessageValue } from 'react-intl'

export const scheduleModalMessages = {
  ...defineMessages({
    browseYaml: { id: 'scheduleModal.browseYaml', defaultMessage: 'Browse for YAML file...' },
    cancel: { id: 'scheduleModal.cancel', defaultMessage: 'Cancel' },
    createNewSchedule: {
      id: 'scheduleModal.createNewSchedule',
      defaultMessage: 'Create New Schedule',
    },
    createSchedule: { id: 'scheduleModal.createSchedule', defaultMessage: 'Create Schedule' },
    creating: { id: 'scheduleModal.creating', defaultMessage: 'Creating...' },
    deepLink: { id: 'scheduleModal.deepLink', defaultMessage: 'Deep link' },
    deepLinkPlaceholder: {
      id: 'scheduleModal.deepLinkPlaceholder',
      defaultMessage: 'Paste qem://recipe link here...',
    },
    editSchedule: { id: 'scheduleModal.editSchedule', defaultMessage: 'Edit Schedule' },
    failedLoadRecipes: {
      id: 'scheduleModal.failedLoadRecipes',
      defaultMessage: 'Failed to load recipes.',
    },
    failedReadFile: {
      id: 'scheduleModal.failedReadFile',
      defaultMessage: 'Failed to read the selected file.',
    },
    invalidDeepLink: {
      id: 'scheduleModal.invalidDeepLink',
      defaultMessage: 'Invalid deep link. Please use a qem://recipe link.',
    },
    invalidFileType: {
      id: 'scheduleModal.invalidFileType',
      defaultMessage: 'Invalid file type: Please select a YAML file (.yaml or .yml)',
    },
    loadingRecipes: { id: 'scheduleModal.loadingRecipes', defaultMessage: 'Loading recipes...' },
    nameLabel: { id: 'scheduleModal.nameLabel', defaultMessage: 'Name:' },
    namePlaceholder: {
      id: 'scheduleModal.namePlaceholder',
      defaultMessage: 'e.g., daily-summary-job',
    },
    noSavedRecipes: {
      id: 'scheduleModal.noSavedRecipes',
      defaultMessage: 'No saved recipes found.',
    },
    provideValidRecipe: {
      id: 'scheduleModal.provideValidRecipe',
      defaultMessage: 'Please provide a valid recipe source.',
    },
    recipeAlreadyScheduled: {
      id: 'scheduleModal.recipeAlreadyScheduled',
      defaultMessage: 'This recipe already has a schedule. Edit it from the Recipes list.',
    },
    recipeParsed: {
      id: 'scheduleModal.recipeParsed',
      defaultMessage: 'Recipe parsed successfully',
    },
    savedRecipes: { id: 'scheduleModal.savedRecipes', defaultMessage: 'Saved recipes' },
    scheduleIdRequired: {
      id: 'scheduleModal.scheduleIdRequired',
      defaultMessage: 'Schedule ID is required.',
    },
    scheduleLabel: { id: 'scheduleModal.scheduleLabel', defaultMessage: 'Schedule:' },
    selectRecipePlaceholder: {
      id: 'scheduleModal.selectRecipePlaceholder',
      defaultMessage: 'Select a saved recipe',
    },
    sourceLabel: { id: 'scheduleModal.sourceLabel', defaultMessage: 'Source:' },
    updateSchedule: { id: 'scheduleModal.updateSchedule', defaultMessage: 'Update Schedule' },
    updating: { id: 'scheduleModal.updating', defaultMessage: 'Updating...' },
    yaml: { id: 'scheduleModal.yaml', defaultMessage: 'YAML' },
  }),
  alreadyScheduledOption: defineMessage<{ title: MessageValue }>({
    id: 'scheduleModal.alreadyScheduledOption',
    defaultMessage: '{title} (already scheduled)',
  }),
  recipeDescription: defineMessage<{ description: MessageValue }>({
    id: 'scheduleModal.recipeDescription',
    defaultMessage: 'Description: {description}',
  }),
  recipeTitle: defineMessage<{ title: MessageValue }>({
    id: 'scheduleModal.recipeTitle',
    defaultMessage: 'Title: {title}',
  }),
  selected: defineMessage<{ path: MessageValue }>({
    id: 'scheduleModal.selected',
    defaultMessage: 'Selected: {path}',
  }),
}

export const missingDefault = defineMessage<{ parameter: MessageValue }>({
  id: 'scheduleModal.missingDefault',
  defaultMessage:
    'Scheduled runs can\'t ask for "{parameter}". In the recipe, make it optional and give it a default value.',
})

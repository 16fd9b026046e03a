/*
 * Holds the react-intl texts for the recipe editor's frame, its form fields, and the selectors for
 * model and extensions. Each constant covers one part of the screen, and its ids share a prefix,
 * so equal English texts in two parts can still be translated differently. Messages that take a
 * value are defined one by one with the type of that value, then merged with the plain ones. An id
 * is the key for translations, so changing it detaches the existing translation and the default
 * text appears instead.
 */
import { defineMessage, defineMessages, type MessageValue } from 'react-intl'
import { sharedRecipeMessages } from '../messages'

/**
 * A failed save has two texts: a fixed one, such as saveFailed, and one that includes the error,
 * such as saveFailedMsg. Saving and running has its own pair, so the user can tell which action
 * failed. The error is inserted as given: with "disk full", the text reads "Failed to save recipe:
 * disk full".
 */
export const createEditRecipeMessages = {
  ...defineMessages({
    clickToGenerateDeeplink: {
      id: 'createEditRecipe.clickToGenerateDeeplink',
      defaultMessage: 'Click to generate deeplink',
    },
    close: { id: 'createEditRecipe.close', defaultMessage: 'Close' },
    copied: { id: 'createEditRecipe.copied', defaultMessage: 'Copied!' },
    copy: { id: 'createEditRecipe.copy', defaultMessage: 'Copy' },
    copyLinkDescription: {
      id: 'createEditRecipe.copyLinkDescription',
      defaultMessage: 'Copy this link to share with friends or paste directly in Chrome to open',
    },
    createRecipeTitle: {
      id: 'createEditRecipe.createRecipeTitle',
      defaultMessage: 'Create Recipe',
    },
    createSubtitle: {
      id: 'createEditRecipe.createSubtitle',
      defaultMessage:
        'Create a new recipe to define agent behavior and capabilities for reusable chat sessions.',
    },
    editSubtitle: {
      id: 'createEditRecipe.editSubtitle',
      defaultMessage:
        "You can edit the recipe below to change the agent's behavior in a new session.",
    },
    generatingDeeplink: {
      id: 'createEditRecipe.generatingDeeplink',
      defaultMessage: 'Generating deeplink...',
    },
    learnMore: { id: 'createEditRecipe.learnMore', defaultMessage: 'Learn more' },
    recipeSavedAndLaunchedMsg: {
      id: 'createEditRecipe.recipeSavedAndLaunchedMsg',
      defaultMessage: 'Recipe saved and launched successfully',
    },
    recipeSavedMsg: {
      id: 'createEditRecipe.recipeSavedMsg',
      defaultMessage: 'Recipe saved successfully',
    },
    saveAndRunFailed: {
      id: 'createEditRecipe.saveAndRunFailed',
      defaultMessage: 'Save and Run Failed',
    },
    saveAndRunRecipe: {
      id: 'createEditRecipe.saveAndRunRecipe',
      defaultMessage: 'Save & Run Recipe',
    },
    saveFailed: { id: 'createEditRecipe.saveFailed', defaultMessage: 'Save Failed' },
    saveRecipe: { id: 'createEditRecipe.saveRecipe', defaultMessage: 'Save Recipe' },
    saving: { id: 'createEditRecipe.saving', defaultMessage: 'Saving...' },
    viewEditRecipeTitle: {
      id: 'createEditRecipe.viewEditRecipeTitle',
      defaultMessage: 'View/edit recipe',
    },
  }),
  saveAndRunFailedMsg: defineMessage<{ error: MessageValue }>({
    id: 'createEditRecipe.saveAndRunFailedMsg',
    defaultMessage: 'Failed to save and run recipe: {error}',
  }),
  saveFailedMsg: defineMessage<{ error: MessageValue }>({
    id: 'createEditRecipe.saveFailedMsg',
    defaultMessage: 'Failed to save recipe: {error}',
  }),
}

/**
 * The shared messages are spread first, so an entry here with the same key would replace the
 * shared one. Single quotes around '{{parameter_name}}' are message syntax: they make the braces
 * literal and don't appear in the output. Without them, the formatter would try to parse the
 * braces as an argument. The text of enterValueFor is more than a label: createTemplateParameter
 * stores the formatted result as the description of a new parameter, so it stays in the language
 * that was active then. For the key city, English gives "Enter value for city".
 */
export const recipeFormFieldsMessages = {
  ...sharedRecipeMessages,
  ...defineMessages({
    addParameter: { id: 'recipeFormFields.addParameter', defaultMessage: 'Add parameter' },
    advancedOptions: { id: 'recipeFormFields.advancedOptions', defaultMessage: 'Advanced Options' },
    advancedOptionsHint: {
      id: 'recipeFormFields.advancedOptionsHint',
      defaultMessage: 'Activities, parameters, model, extensions, response schema, subrecipes',
    },
    descriptionLabel: { id: 'recipeFormFields.descriptionLabel', defaultMessage: 'Description' },
    descriptionPlaceholder: {
      id: 'recipeFormFields.descriptionPlaceholder',
      defaultMessage: 'Brief description of what this recipe does',
    },
    instructionsLabel: { id: 'recipeFormFields.instructionsLabel', defaultMessage: 'Instructions' },
    instructionsPlaceholder: {
      id: 'recipeFormFields.instructionsPlaceholder',
      defaultMessage: 'Detailed instructions for the AI, hidden from the user',
    },
    openEditor: { id: 'recipeFormFields.openEditor', defaultMessage: 'Open Editor' },
    parameterNamePlaceholder: {
      id: 'recipeFormFields.parameterNamePlaceholder',
      defaultMessage: 'Enter parameter name...',
    },
    parametersDescription: {
      id: 'recipeFormFields.parametersDescription',
      defaultMessage:
        "Parameters will be automatically detected from '{{parameter_name}}' syntax in instructions/prompt/activities or you can manually add them below.",
    },
    parametersLabel: { id: 'recipeFormFields.parametersLabel', defaultMessage: 'Parameters' },
    promptOptionalHint: {
      id: 'recipeFormFields.promptOptionalHint',
      defaultMessage: '(Optional - Instructions or Prompt are required)',
    },
    promptPlaceholder: {
      id: 'recipeFormFields.promptPlaceholder',
      defaultMessage: 'Pre-filled prompt when the recipe starts',
    },
    responseJsonSchema: {
      id: 'recipeFormFields.responseJsonSchema',
      defaultMessage: 'Response JSON Schema',
    },
    responseJsonSchemaDescription: {
      id: 'recipeFormFields.responseJsonSchemaDescription',
      defaultMessage: "Define the expected structure of the AI's response using JSON Schema format",
    },
    templateVarHint: {
      id: 'recipeFormFields.templateVarHint',
      defaultMessage:
        "Use '{{parameter_name}}' to define parameters that can be filled in when running the recipe.",
    },
    titleLabel: { id: 'recipeFormFields.titleLabel', defaultMessage: 'Title' },
    titlePlaceholder: { id: 'recipeFormFields.titlePlaceholder', defaultMessage: 'Recipe title' },
  }),
  enterValueFor: defineMessage<{ key: MessageValue }>({
    id: 'recipeFormFields.enterValueFor',
    defaultMessage: 'Enter value for {key}',
  }),
}

/**
 * The hints for leaving provider and model empty rely on buildSettings in recipeForm.ts, which
 * turns an empty choice into undefined, so that the saved recipe names no provider or model.
 * Changing how an empty choice is saved would make these hints wrong. A model can be picked from a
 * list or typed by name, hence the texts for entering a custom one and for going back to the list.
 */
export const recipeModelSelectorMessages = defineMessages({
  backToModelList: {
    id: 'recipeModelSelector.backToModelList',
    defaultMessage: 'Back to model list',
  },
  enterCustomModel: {
    id: 'recipeModelSelector.enterCustomModel',
    defaultMessage: 'Enter custom model name',
  },
  enterModelNotListed: {
    id: 'recipeModelSelector.enterModelNotListed',
    defaultMessage: 'Enter a model not listed...',
  },
  fetchError: {
    id: 'recipeModelSelector.fetchError',
    defaultMessage: 'Failed to fetch models. Please try again later.',
  },
  loadingModels: { id: 'recipeModelSelector.loadingModels', defaultMessage: 'Loading models…' },
  modelHint: {
    id: 'recipeModelSelector.modelHint',
    defaultMessage: 'Leave empty to use the default model for the selected provider',
  },
  modelLabel: { id: 'recipeModelSelector.modelLabel', defaultMessage: 'Model (Optional)' },
  providerHint: {
    id: 'recipeModelSelector.providerHint',
    defaultMessage: 'Leave empty to use the default provider configured in settings',
  },
  providerLabel: { id: 'recipeModelSelector.providerLabel', defaultMessage: 'Provider (Optional)' },
  selectModel: { id: 'recipeModelSelector.selectModel', defaultMessage: 'Select a model' },
  selectProvider: { id: 'recipeModelSelector.selectProvider', defaultMessage: 'Select provider' },
  useDefaultProvider: {
    id: 'recipeModelSelector.useDefaultProvider',
    defaultMessage: 'Use default provider',
  },
})

/**
 * In extensionsSelected, the count must be a number for the plural rule to choose a form, and #
 * prints that number. In English, 1 gives "1 extension selected", while 0 and 3 use the other
 * form: "0 extensions selected" and "3 extensions selected". Translations may need more plural
 * forms than these two. The advice to leave the selection empty matches buildRecipeFromForm, which
 * omits an empty list of extensions.
 */
export const recipeExtensionSelectorMessages = {
  ...defineMessages({
    description: {
      id: 'recipeExtensionSelector.description',
      defaultMessage:
        'Select which extensions should be available when running this recipe. Leave empty to use default extensions.',
    },
    label: { id: 'recipeExtensionSelector.label', defaultMessage: 'Extensions (Optional)' },
    noExtensionsAvailable: {
      id: 'recipeExtensionSelector.noExtensionsAvailable',
      defaultMessage: 'No extensions available',
    },
    noExtensionsFound: {
      id: 'recipeExtensionSelector.noExtensionsFound',
      defaultMessage: 'No extensions found',
    },
    searchPlaceholder: {
      id: 'recipeExtensionSelector.searchPlaceholder',
      defaultMessage: 'Search extensions...',
    },
  }),
  extensionsSelected: defineMessage<{ count: MessageValue }>({
    id: 'recipeExtensionSelector.extensionsSelected',
    defaultMessage: '{count, plural, one {# extension} other {# extensions}} selected',
  }),
}

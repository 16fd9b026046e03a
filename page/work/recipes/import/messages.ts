import { defineMessages } from 'react-intl'

export const importRecipeFormMessages = defineMessages({
  cancel: { id: 'importRecipeForm.cancel', defaultMessage: 'Cancel' },
  deeplinkHint: {
    id: 'importRecipeForm.deeplinkHint',
    defaultMessage: 'Paste a recipe deeplink starting with "qem://recipe?config="',
  },
  deeplinkPlaceholder: {
    id: 'importRecipeForm.deeplinkPlaceholder',
    defaultMessage: 'Paste your qem://recipe?config=... deeplink here',
  },
  example: { id: 'importRecipeForm.example', defaultMessage: 'example' },
  expectedRecipeStructure: {
    id: 'importRecipeForm.expectedRecipeStructure',
    defaultMessage: 'Expected Recipe Structure',
  },
  importRecipeButton: {
    id: 'importRecipeForm.importRecipeButton',
    defaultMessage: 'Import Recipe',
  },
  importRecipeTitle: { id: 'importRecipeForm.importRecipeTitle', defaultMessage: 'Import Recipe' },
  importing: { id: 'importRecipeForm.importing', defaultMessage: 'Importing...' },
  longDeeplink: {
    id: 'importRecipeForm.longDeeplink',
    defaultMessage:
      'This link is too long to be opened by a click on Windows. There, paste it into "Import Recipe".',
  },
  or: { id: 'importRecipeForm.or', defaultMessage: 'OR' },
  recipeDeeplinkLabel: {
    id: 'importRecipeForm.recipeDeeplinkLabel',
    defaultMessage: 'Recipe Deeplink',
  },
  recipeFileHint: {
    id: 'importRecipeForm.recipeFileHint',
    defaultMessage: 'Upload a YAML or JSON file containing the recipe structure',
  },
  recipeFileLabel: { id: 'importRecipeForm.recipeFileLabel', defaultMessage: 'Recipe File' },
  reviewWarning: {
    id: 'importRecipeForm.reviewWarning',
    defaultMessage:
      'Ensure you review contents of recipe files before adding them to your qem interface.',
  },
  schemaDescription: {
    id: 'importRecipeForm.schemaDescription',
    defaultMessage:
      'Your YAML or JSON file should follow this structure. Required fields are: title, description, and either instructions or prompt.',
  },
})

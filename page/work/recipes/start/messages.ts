import { defineMessage, defineMessages, type MessageValue } from 'react-intl'

export const recipeWarningModalMessages = defineMessages({
  cancel: { id: 'recipeWarningModal.cancel', defaultMessage: 'Cancel' },
  descriptionLabel: { id: 'recipeWarningModal.descriptionLabel', defaultMessage: 'Description:' },
  firstTimeDescription: {
    id: 'recipeWarningModal.firstTimeDescription',
    defaultMessage: "You are about to execute a recipe that you haven't run before. ",
  },
  hiddenCharsWarning: {
    id: 'recipeWarningModal.hiddenCharsWarning',
    defaultMessage:
      'This recipe contains hidden characters that will be ignored for your safety, as they could be used for malicious purposes.',
  },
  instructionsLabel: {
    id: 'recipeWarningModal.instructionsLabel',
    defaultMessage: 'Instructions:',
  },
  newRecipeWarningTitle: {
    id: 'recipeWarningModal.newRecipeWarningTitle',
    defaultMessage: '⚠️ New Recipe Warning',
  },
  recipePreview: { id: 'recipeWarningModal.recipePreview', defaultMessage: 'Recipe Preview:' },
  securityWarningTitle: {
    id: 'recipeWarningModal.securityWarningTitle',
    defaultMessage: '⚠️ Security Warning',
  },
  titleLabel: { id: 'recipeWarningModal.titleLabel', defaultMessage: 'Title:' },
  trustAndExecute: {
    id: 'recipeWarningModal.trustAndExecute',
    defaultMessage: 'Trust and Execute',
  },
  trustSource: {
    id: 'recipeWarningModal.trustSource',
    defaultMessage: 'Only proceed if you trust the source of this recipe.',
  },
})

export const parameterInputModalMessages = {
  ...defineMessages({
    backToForm: { id: 'parameterInputModal.backToForm', defaultMessage: 'Back to Parameter Form' },
    cancel: { id: 'parameterInputModal.cancel', defaultMessage: 'Cancel' },
    cancelRecipeSetup: {
      id: 'parameterInputModal.cancelRecipeSetup',
      defaultMessage: 'Cancel Recipe Setup',
    },
    false: { id: 'parameterInputModal.false', defaultMessage: 'False' },
    recipeParameters: {
      id: 'parameterInputModal.recipeParameters',
      defaultMessage: 'Recipe Parameters',
    },
    select: { id: 'parameterInputModal.select', defaultMessage: 'Select...' },
    selectOption: { id: 'parameterInputModal.selectOption', defaultMessage: 'Select an option...' },
    startNewChat: {
      id: 'parameterInputModal.startNewChat',
      defaultMessage: 'Start New Chat (No Recipe)',
    },
    startRecipe: { id: 'parameterInputModal.startRecipe', defaultMessage: 'Start Recipe' },
    true: { id: 'parameterInputModal.true', defaultMessage: 'True' },
    whatToDo: { id: 'parameterInputModal.whatToDo', defaultMessage: 'What would you like to do?' },
  }),
  enterValue: defineMessage<{ key: MessageValue }>({
    id: 'parameterInputModal.enterValue',
    defaultMessage: 'Enter value for {key}...',
  }),
  invalidValue: defineMessage<{ name: MessageValue }>({
    id: 'parameterInputModal.invalidValue',
    defaultMessage: '{name} has an invalid value',
  }),
}

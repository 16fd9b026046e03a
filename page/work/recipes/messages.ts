import { defineMessages } from 'react-intl'

export const sharedRecipeMessages = defineMessages({
  initialPrompt: { id: 'recipeFormFields.initialPrompt', defaultMessage: 'Initial Prompt' },
})

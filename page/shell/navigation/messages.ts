import { defineMessages } from 'react-intl'

export const backButtonMessages = defineMessages({
  back: { id: 'backButton.back', defaultMessage: 'Back' },
})

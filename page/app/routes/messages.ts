/*
 * Declares the translatable title of the collaboration calendar.
 */
import { defineMessages } from 'react-intl'

export const colabMessages = defineMessages({
  menuCalendar: { id: 'colab.menuCalendar', defaultMessage: 'Collaboration calendar' },
})

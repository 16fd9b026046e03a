import { defineMessages } from 'react-intl'

export const permissionRulesModalMessages = defineMessages({
  title: { id: 'permissionRulesModal.title', defaultMessage: 'Permission Rules' },
})

export const colabMessages = defineMessages({
  menuCalendar: { id: 'colab.menuCalendar', defaultMessage: 'Collaboration calendar' },
})

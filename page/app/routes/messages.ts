import { defineMessages } from 'react-intl'

export const providerSettingsMessages = defineMessages({
  configurationSettings: {
    id: 'providerSettings.configurationSettings',
    defaultMessage: 'Provider Configuration Settings',
  },
})

export const permissionRulesModalMessages = defineMessages({
  title: { id: 'permissionRulesModal.title', defaultMessage: 'Permission Rules' },
})

export const colabMessages = defineMessages({
  menuCalendar: { id: 'colab.menuCalendar', defaultMessage: 'Collaboration calendar' },
})

import { defineMessages } from 'react-intl'

export const settingsViewMessages = defineMessages({
  tabApp: { id: 'settingsView.tabApp', defaultMessage: 'App' },
  tabChat: { id: 'settingsView.tabChat', defaultMessage: 'Chat' },
  tabKeyboard: { id: 'settingsView.tabKeyboard', defaultMessage: 'Keyboard' },
  tabModels: { id: 'settingsView.tabModels', defaultMessage: 'Models' },
  title: { id: 'settingsView.title', defaultMessage: 'Settings' },
})

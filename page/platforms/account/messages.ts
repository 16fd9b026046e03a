import { defineMessages } from 'react-intl'

export const accountPageMessages = defineMessages({
  aqoMenuHint: {
    id: 'accountPage.aqoMenuHint',
    defaultMessage: 'Sign in to AQO to jump straight to its workbench pages from here.',
  },
  tabAqo: { id: 'accountPage.tabAqo', defaultMessage: 'AQO Account' },
  tabHox: { id: 'accountPage.tabHox', defaultMessage: 'HOX Account' },
  title: { id: 'accountPage.title', defaultMessage: 'Account' },
})

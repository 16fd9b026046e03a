import { defineMessages } from 'react-intl'

export const aqoAccountMessages = defineMessages({
  errNetwork: {
    id: 'aqoAccount.errNetwork',
    defaultMessage: 'Could not reach the AQO server. Check the URL and your network.',
  },
})

import { defineMessages } from 'react-intl'

export const aqoAccountMessages = defineMessages({
  errNetwork: {
    id: 'aqoAccount.errNetwork',
    defaultMessage: 'Could not reach the AQO server. Check the URL and your network.',
  },
})

export const aqoMarketMessages = defineMessages({
  timeoutHint: {
    id: 'aqoMarket.timeoutHint',
    defaultMessage:
      'Connection timed out (10s). Check the server URL, your network, or proxy settings.',
  },
})

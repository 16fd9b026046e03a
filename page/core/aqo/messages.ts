import { defineMessages } from 'react-intl'

export const aqoErrorMessages = defineMessages({
  errNetwork: {
    id: 'aqoAccount.errNetwork',
    defaultMessage: 'Could not reach the AQO server. Check the URL and your network.',
  },
  timeoutHint: {
    id: 'aqoMarket.timeoutHint',
    defaultMessage:
      'Connection timed out (10s). Check the server URL, your network, or proxy settings.',
  },
})

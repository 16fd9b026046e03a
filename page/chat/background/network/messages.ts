import { defineMessages } from 'react-intl'

export const networkHealthMessages = defineMessages({
  offlineBody: {
    id: 'networkHealth.offlineBody',
    defaultMessage:
      'Your machine is offline. AI responses are paused; it will reconnect automatically once the network is back.',
  },
  offlineTitle: { id: 'networkHealth.offlineTitle', defaultMessage: 'Network connection lost' },
  restoredBody: {
    id: 'networkHealth.restoredBody',
    defaultMessage: 'Reconnecting to the AI service…',
  },
  restoredTitle: { id: 'networkHealth.restoredTitle', defaultMessage: 'Network restored' },
})

import { defineMessage, defineMessages, type MessageValue } from 'react-intl'

export const appLayoutMessages = defineMessages({
  collapseNavigation: { id: 'appLayout.collapseNavigation', defaultMessage: 'Collapse navigation' },
  openNavigation: { id: 'appLayout.openNavigation', defaultMessage: 'Open navigation' },
  toggleRail: { id: 'appLayout.toggleRail', defaultMessage: 'Collapse / expand the deal panel' },
})

export const appModeMessages = {
  ...defineMessages({
    aqo: { id: 'appMode.aqo', defaultMessage: 'AQO' },
    aqoAria: { id: 'appMode.aqoAria', defaultMessage: 'AQO mode' },
    aqoTitle: {
      id: 'appMode.aqoTitle',
      defaultMessage: 'AQO mode — the ecosystem platform (opportunities, delivery, training)',
    },
    hox: { id: 'appMode.hox', defaultMessage: 'HOX' },
    hoxAria: { id: 'appMode.hoxAria', defaultMessage: 'HOX mode' },
    hoxTitle: {
      id: 'appMode.hoxTitle',
      defaultMessage: 'HOX mode — chat runs on your HOX deployment’s own backend',
    },
    label: { id: 'appMode.label', defaultMessage: 'Mode' },
    later: { id: 'appMode.later', defaultMessage: 'Later' },
    notConfigured: {
      id: 'appMode.notConfigured',
      defaultMessage:
        'No HOX site is configured. Open Account → HOX Account, connect the site first, then switch again.',
    },
    notConfiguredTitle: {
      id: 'appMode.notConfiguredTitle',
      defaultMessage: 'HOX mode is not available yet',
    },
    probeFailedTitle: {
      id: 'appMode.probeFailedTitle',
      defaultMessage: 'HOX connection check failed — still in AQO mode',
    },
    restartAqo: {
      id: 'appMode.restartAqo',
      defaultMessage:
        'Switched to AQO mode. Restart qem-desktop so chats run on the local backend.',
    },
    restartHox: {
      id: 'appMode.restartHox',
      defaultMessage:
        'Switched to HOX mode. Restart qem-desktop so chats connect to the HOX backend.',
    },
    restartNow: { id: 'appMode.restartNow', defaultMessage: 'Restart now' },
    restartTitle: { id: 'appMode.restartTitle', defaultMessage: 'Restart required' },
  }),
  probeFailed: defineMessage<{ url: MessageValue; detail: MessageValue }>({
    id: 'appMode.probeFailed',
    defaultMessage: 'Cannot reach the HOX backend at {url} ({detail}).',
  }),
  probeUnauthorized: defineMessage<{ detail: MessageValue }>({
    id: 'appMode.probeUnauthorized',
    defaultMessage:
      'The HOX site rejected the stored secret ({detail}). Re-connect it under Account → HOX Account.',
  }),
  saveFailed: defineMessage<{ detail: MessageValue }>({
    id: 'appMode.saveFailed',
    defaultMessage: 'Could not save the mode: {detail}',
  }),
}

import { defineMessages } from 'react-intl'

export const chatSettingsMessages = defineMessages({
  modeDescription: {
    id: 'chatSettings.modeDescription',
    defaultMessage:
      'Choose the default mode Qem uses for new sessions. Existing sessions keep their current mode.',
  },
  modeTitle: { id: 'chatSettings.modeTitle', defaultMessage: 'Default Mode' },
  responseStylesDescription: {
    id: 'chatSettings.responseStylesDescription',
    defaultMessage: 'Choose how Qem should format and style its responses',
  },
  responseStylesTitle: {
    id: 'chatSettings.responseStylesTitle',
    defaultMessage: 'Response Styles',
  },
})

export const responseStyleMessages = defineMessages({
  conciseDescription: {
    id: 'responseStyle.conciseDescription',
    defaultMessage: 'Tool calls are by default closed and only show the tool used',
  },
  conciseLabel: { id: 'responseStyle.conciseLabel', defaultMessage: 'Concise' },
  detailedDescription: {
    id: 'responseStyle.detailedDescription',
    defaultMessage: 'Tool calls are by default shown open to expose details',
  },
  detailedLabel: { id: 'responseStyle.detailedLabel', defaultMessage: 'Detailed' },
})

export const liveVoiceSettingsMessages = defineMessages({
  description: {
    id: 'liveVoiceSettings.description',
    defaultMessage: 'Have a real-time voice conversation with Qem',
  },
  title: { id: 'liveVoiceSettings.title', defaultMessage: 'Live voice' },
})

export const quickRepliesToggleMessages = defineMessages({
  description: {
    id: 'quickRepliesToggle.description',
    defaultMessage:
      'After a reply finishes, offer one-tap replies (Continue, Implement your suggestion, Accept…) above the input box.',
  },
  title: { id: 'quickRepliesToggle.title', defaultMessage: 'Show quick replies' },
})

export const messageActionsToggleMessages = defineMessages({
  description: {
    id: 'messageActionsToggle.description',
    defaultMessage:
      'Keep Copy / Resend / Regenerate / Play / Forward visible under every message instead of only on hover.',
  },
  title: { id: 'messageActionsToggle.title', defaultMessage: 'Always show message actions' },
})

export const spellcheckToggleMessages = defineMessages({
  description: {
    id: 'spellcheckToggle.description',
    defaultMessage: 'Check spelling in the chat input. Requires restart to take effect.',
  },
  title: { id: 'spellcheckToggle.title', defaultMessage: 'Enable Spellcheck' },
})

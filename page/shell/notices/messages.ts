import { defineMessage, defineMessages, type MessageValue } from 'react-intl'

export const appUpdateMessages = {
  ...defineMessages({
    availableBody: {
      id: 'appUpdate.availableBody',
      defaultMessage:
        'Downloading in the background. We will let you know when it is ready to install.',
    },
    installFailedTitle: {
      id: 'appUpdate.installFailedTitle',
      defaultMessage: 'Failed to install update',
    },
    installLater: { id: 'appUpdate.installLater', defaultMessage: 'Later · 30 min' },
    installNow: { id: 'appUpdate.installNow', defaultMessage: 'Restart & Install' },
    readyBody: {
      id: 'appUpdate.readyBody',
      defaultMessage:
        'Installs when you quit. Restarting now applies it immediately — sessions and project files are unaffected.',
    },
    viewReleaseNotes: { id: 'appUpdate.viewReleaseNotes', defaultMessage: "What's new" },
  }),
  availableTitle: defineMessage<{ version: MessageValue }>({
    id: 'appUpdate.availableTitle',
    defaultMessage: 'Update {version} available',
  }),
  readyTitle: defineMessage<{ version: MessageValue }>({
    id: 'appUpdate.readyTitle',
    defaultMessage: 'QEM update ready · {version}',
  }),
}

export const diskSpaceMessages = {
  ...defineMessages({
    warningTitle: { id: 'diskSpace.warningTitle', defaultMessage: 'Low disk space' },
  }),
  warningBody: defineMessage<{ free: MessageValue; total: MessageValue }>({
    id: 'diskSpace.warningBody',
    defaultMessage:
      'Only {free} of {total} is free on this computer. Chats may fail to save or stop mid-answer — free up space, then continue.',
  }),
}

export const telemetryConsentPromptMessages = defineMessages({
  description: {
    id: 'telemetryConsentPrompt.description',
    defaultMessage:
      'Would you like to share anonymous usage data to help improve qem? We never collect your conversations, code, or personal data.',
  },
  heading: { id: 'telemetryConsentPrompt.heading', defaultMessage: 'Help improve qem' },
  learnMore: { id: 'telemetryConsentPrompt.learnMore', defaultMessage: 'Learn more' },
  optIn: { id: 'telemetryConsentPrompt.optIn', defaultMessage: 'Yes, share anonymous usage data' },
  optOut: { id: 'telemetryConsentPrompt.optOut', defaultMessage: 'No thanks' },
})

export const privacyInfoModalMessages = defineMessages({
  collectErrors: {
    id: 'privacyInfoModal.collectErrors',
    defaultMessage: 'Error types (e.g., "rate_limit", "auth" - no details)',
  },
  collectExtensions: {
    id: 'privacyInfoModal.collectExtensions',
    defaultMessage: 'Extensions and tool usage counts (names only)',
  },
  collectOs: {
    id: 'privacyInfoModal.collectOs',
    defaultMessage: 'Operating system, version, and architecture',
  },
  collectProvider: {
    id: 'privacyInfoModal.collectProvider',
    defaultMessage: 'Provider and model used',
  },
  collectSession: {
    id: 'privacyInfoModal.collectSession',
    defaultMessage: 'Session metrics (duration, interaction count, token usage)',
  },
  collectVersion: {
    id: 'privacyInfoModal.collectVersion',
    defaultMessage: 'qem version and install method',
  },
  description: {
    id: 'privacyInfoModal.description',
    defaultMessage:
      'Anonymous usage data helps us understand how qem is used and identify areas for improvement.',
  },
  neverCollect: {
    id: 'privacyInfoModal.neverCollect',
    defaultMessage:
      'We never collect your conversations, code, tool arguments, error messages, or any personal data. You can change this setting anytime in Settings.',
  },
  title: { id: 'privacyInfoModal.title', defaultMessage: 'Privacy details' },
  whatWeCollect: { id: 'privacyInfoModal.whatWeCollect', defaultMessage: 'What we collect:' },
})

export const backendStopped = defineMessage({
  id: 'backendStopped.message',
  defaultMessage:
    'Qem no longer responds in this window. Continue in a new one, with the same chat and your unsent text.',
})

export const announcementModalMessages = defineMessages({
  gotIt: { id: 'announcementModal.gotIt', defaultMessage: 'Got it!' },
})

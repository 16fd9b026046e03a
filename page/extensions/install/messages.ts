import { defineMessage, defineMessages, type MessageValue } from 'react-intl'

export const extensionInstallModalMessages = {
  ...defineMessages({
    blockedTitle: {
      id: 'extensionInstallModal.blockedTitle',
      defaultMessage: 'Extension Installation Blocked',
    },
    cancel: { id: 'extensionInstallModal.cancel', defaultMessage: 'Cancel' },
    commandLabel: { id: 'extensionInstallModal.commandLabel', defaultMessage: 'Command:' },
    installAnyway: { id: 'extensionInstallModal.installAnyway', defaultMessage: 'Install Anyway' },
    installing: { id: 'extensionInstallModal.installing', defaultMessage: 'Installing...' },
    no: { id: 'extensionInstallModal.no', defaultMessage: 'No' },
    ok: { id: 'extensionInstallModal.ok', defaultMessage: 'OK' },
    trustedTitle: {
      id: 'extensionInstallModal.trustedTitle',
      defaultMessage: 'Confirm Extension Installation',
    },
    unknownCommand: {
      id: 'extensionInstallModal.unknownCommand',
      defaultMessage: 'Unknown Command',
    },
    untrustedSecurityMessage: {
      id: 'extensionInstallModal.untrustedSecurityMessage',
      defaultMessage:
        'This extension command is not in the allowed list and will be able to access your conversations and provide additional functionality.\n\nInstalling extensions from untrusted sources may pose security risks.',
    },
    untrustedTitle: {
      id: 'extensionInstallModal.untrustedTitle',
      defaultMessage: 'Install Untrusted Extension?',
    },
    yes: { id: 'extensionInstallModal.yes', defaultMessage: 'Yes' },
  }),
  alreadyInstalledMessage: defineMessage<{ name: MessageValue }>({
    id: 'extensionInstallModal.alreadyInstalledMessage',
    defaultMessage:
      "''{name}'' extension has already been installed successfully. Start a new chat session to use it.",
  }),
  alreadyInstalledTitle: defineMessage<{ name: MessageValue }>({
    id: 'extensionInstallModal.alreadyInstalledTitle',
    defaultMessage: "Extension ''{name}'' Already Installed",
  }),
  blockedMessage: defineMessage<{ name: MessageValue }>({
    id: 'extensionInstallModal.blockedMessage',
    defaultMessage:
      'This extension command is not in the allowed list and its installation is blocked.\n\nExtension: {name}\n\nContact your administrator to request approval for this extension.',
  }),
  trustedMessage: defineMessage<{ name: MessageValue }>({
    id: 'extensionInstallModal.trustedMessage',
    defaultMessage: 'Are you sure you want to install the {name} extension?',
  }),
  untrustedMessage: defineMessage<{ securityMessage: MessageValue; name: MessageValue }>({
    id: 'extensionInstallModal.untrustedMessage',
    defaultMessage:
      '{securityMessage}\n\nExtension: {name}\n\nContact your administrator if you are unsure about this.',
  }),
}

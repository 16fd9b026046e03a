import { defineMessage, defineMessages, type MessageValue } from 'react-intl'

export const bottomMenuExtensionSelectionMessages = {
  ...defineMessages({
    extensionUpdated: {
      id: 'bottomMenuExtensionSelection.extensionUpdated',
      defaultMessage: 'Extension Updated',
    },
    extensionsForNewChats: {
      id: 'bottomMenuExtensionSelection.extensionsForNewChats',
      defaultMessage: 'Extensions for new chats',
    },
    extensionsForThisSession: {
      id: 'bottomMenuExtensionSelection.extensionsForThisSession',
      defaultMessage: 'Extensions for this chat session',
    },
    manageExtensions: {
      id: 'bottomMenuExtensionSelection.manageExtensions',
      defaultMessage: 'manage extensions',
    },
    noExtensionsAvailable: {
      id: 'bottomMenuExtensionSelection.noExtensionsAvailable',
      defaultMessage: 'no extensions available',
    },
    noExtensionsFound: {
      id: 'bottomMenuExtensionSelection.noExtensionsFound',
      defaultMessage: 'no extensions found',
    },
    searchExtensions: {
      id: 'bottomMenuExtensionSelection.searchExtensions',
      defaultMessage: 'search extensions...',
    },
  }),
  extensionWillBeDisabled: defineMessage<{ name: MessageValue }>({
    id: 'bottomMenuExtensionSelection.extensionWillBeDisabled',
    defaultMessage: '{name} will be disabled in new chats',
  }),
  extensionWillBeEnabled: defineMessage<{ name: MessageValue }>({
    id: 'bottomMenuExtensionSelection.extensionWillBeEnabled',
    defaultMessage: '{name} will be enabled in new chats',
  }),
}

export const extensionMenuMessages = defineMessages({
  notLoaded: { id: 'extensionMenu.notLoaded', defaultMessage: 'Not loaded' },
  notLoadedTip: {
    id: 'extensionMenu.notLoadedTip',
    defaultMessage:
      'Enabled in your extension settings, but this chat started before it — turn it on to load it into this chat now (new chats pick it up automatically).',
  },
})

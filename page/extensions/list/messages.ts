import { defineMessage, defineMessages, type MessageValue } from 'react-intl'

export const extensionsViewMessages = {
  ...defineMessages({
    addCustomExtension: {
      id: 'extensionsView.addCustomExtension',
      defaultMessage: 'Add custom extension',
    },
    addExtension: { id: 'extensionsView.addExtension', defaultMessage: 'Add Extension' },
    browseExtensions: {
      id: 'extensionsView.browseExtensions',
      defaultMessage: 'Browse extensions',
    },
    defaultNote: {
      id: 'extensionsView.defaultNote',
      defaultMessage:
        'Extensions enabled here are used as the default for new chats. You can also toggle active extensions during chat.',
    },
    heading: { id: 'extensionsView.heading', defaultMessage: 'Extensions' },
    searchPlaceholder: {
      id: 'extensionsView.searchPlaceholder',
      defaultMessage: 'Search extensions...',
    },
  }),
  description: defineMessage<{ searchShortcut: MessageValue }>({
    id: 'extensionsView.description',
    defaultMessage:
      "These extensions use the Model Context Protocol (MCP). They can expand Qem's capabilities using three main components: Prompts, Resources, and Tools. {searchShortcut} to search.",
  }),
}

export const extensionsSectionMessages = defineMessages({
  hoxModeBanner: {
    id: 'extensionsSection.hoxModeBanner',
    defaultMessage:
      'This window is connected to your HOX deployment, and this page manages the extensions there. Commands run there, and secrets are stored there.',
  },
})

export const extensionListMessages = {
  ...defineMessages({
    builtInExtension: {
      id: 'extensionList.builtInExtension',
      defaultMessage: 'Built-in extension',
    },
    httpExtension: { id: 'extensionList.httpExtension', defaultMessage: 'HTTP extension' },
    noExtensions: { id: 'extensionList.noExtensions', defaultMessage: 'No extensions available' },
  }),
  availableExtensions: defineMessage<{ count: MessageValue }>({
    id: 'extensionList.availableExtensions',
    defaultMessage: 'Available Extensions ({count})',
  }),
  defaultExtensions: defineMessage<{ count: MessageValue }>({
    id: 'extensionList.defaultExtensions',
    defaultMessage: 'Default Extensions ({count})',
  }),
  httpExtensionWithDescription: defineMessage<{ description: MessageValue }>({
    id: 'extensionList.httpExtensionWithDescription',
    defaultMessage: 'HTTP: {description}',
  }),
}

export const extensionItemMessages = {
  configureExtension: defineMessage<{ name: MessageValue }>({
    id: 'extensionItem.configureExtension',
    defaultMessage: 'Configure {name} Extension',
  }),
  toggleExtension: defineMessage<{ name: MessageValue }>({
    id: 'extensionItem.toggleExtension',
    defaultMessage: 'Toggle {name} extension On or Off',
  }),
}

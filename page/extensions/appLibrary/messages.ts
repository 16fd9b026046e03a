import { defineMessage, defineMessages, type MessageValue } from 'react-intl'

export const appsViewMessages = {
  ...defineMessages({
    customApp: { id: 'appsView.customApp', defaultMessage: 'Custom app' },
    deleteApp: { id: 'appsView.deleteApp', defaultMessage: 'Delete app' },
    description: {
      id: 'appsView.description',
      defaultMessage:
        'Applications from your MCP servers and Apps built by qem itself. You can ask it to create new apps through the chat interface and they will appear here.',
    },
    importApp: { id: 'appsView.importApp', defaultMessage: 'Import App' },
    launch: { id: 'appsView.launch', defaultMessage: 'Launch' },
    loading: { id: 'appsView.loading', defaultMessage: 'Loading apps...' },
    noAppsDescription: {
      id: 'appsView.noAppsDescription',
      defaultMessage:
        'Open a chat and ask qem for the app you want to have. It can build one for you and that will appear here. Or if somebody shared an app, you can import it using the button above.',
    },
    noAppsTitle: { id: 'appsView.noAppsTitle', defaultMessage: 'No apps available' },
    retiredChatApp: { id: 'appsView.retiredChatApp', defaultMessage: 'Chat app retired' },
    retiredChatAppDetail: {
      id: 'appsView.retiredChatAppDetail',
      defaultMessage: 'We removed this feature because MCP sampling is no longer supported.',
    },
    retry: { id: 'appsView.retry', defaultMessage: 'Retry' },
    title: { id: 'appsView.title', defaultMessage: 'Apps' },
  }),
  deleteConfirm: defineMessage<{ name: MessageValue }>({
    id: 'appsView.deleteConfirm',
    defaultMessage: 'Delete "{name}"? This cannot be undone.',
  }),
  errorLoading: defineMessage<{ error: MessageValue }>({
    id: 'appsView.errorLoading',
    defaultMessage: 'Error loading apps: {error}',
  }),
  errorPrefix: defineMessage<{ error: MessageValue }>({
    id: 'appsView.errorPrefix',
    defaultMessage: 'Error: {error}',
  }),
}

export const standaloneAppViewMessages = defineMessages({
  failedToLoad: { id: 'standaloneAppView.failedToLoad', defaultMessage: 'Failed to Load App' },
  initializing: { id: 'standaloneAppView.initializing', defaultMessage: 'Initializing app...' },
  missingParams: {
    id: 'standaloneAppView.missingParams',
    defaultMessage: 'Missing required parameters',
  },
})

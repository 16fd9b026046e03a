import { defineMessage, defineMessages, type MessageValue } from 'react-intl'

export const toastsMessages = defineMessages({
  askQem: { id: 'toasts.askQem', defaultMessage: 'Ask qem' },
  askQemPending: { id: 'toasts.askQemPending', defaultMessage: 'qem is working…' },
  copyError: { id: 'toasts.copyError', defaultMessage: 'Copy error' },
  startChatErrorTitle: { id: 'toasts.startChatErrorTitle', defaultMessage: "Couldn't start chat" },
})

export const groupedExtensionLoadingToastMessages = {
  ...defineMessages({
    askQem: { id: 'groupedExtensionLoadingToast.askQem', defaultMessage: 'Ask qem' },
    askQemPending: {
      id: 'groupedExtensionLoadingToast.askQemPending',
      defaultMessage: 'qem is working…',
    },
    collapseDetails: {
      id: 'groupedExtensionLoadingToast.collapseDetails',
      defaultMessage: 'Collapse details',
    },
    copied: { id: 'groupedExtensionLoadingToast.copied', defaultMessage: 'Copied!' },
    copyError: { id: 'groupedExtensionLoadingToast.copyError', defaultMessage: 'Copy error' },
    expandDetails: {
      id: 'groupedExtensionLoadingToast.expandDetails',
      defaultMessage: 'Expand details',
    },
    failedToAddExtension: {
      id: 'groupedExtensionLoadingToast.failedToAddExtension',
      defaultMessage: 'Failed to add extension',
    },
    reasonAuth: {
      id: 'groupedExtensionLoadingToast.reasonAuth',
      defaultMessage: 'Authentication failed',
    },
    reasonMissing: {
      id: 'groupedExtensionLoadingToast.reasonMissing',
      defaultMessage: 'Runtime not found',
    },
    reasonTimeout: {
      id: 'groupedExtensionLoadingToast.reasonTimeout',
      defaultMessage: 'Connection timed out',
    },
    reasonUnreachable: {
      id: 'groupedExtensionLoadingToast.reasonUnreachable',
      defaultMessage: 'Network unreachable',
    },
    reconnectHint: {
      id: 'groupedExtensionLoadingToast.reconnectHint',
      defaultMessage: 'It reconnects automatically in a new session once the network is back.',
    },
    showDetails: { id: 'groupedExtensionLoadingToast.showDetails', defaultMessage: 'Show details' },
    showLess: { id: 'groupedExtensionLoadingToast.showLess', defaultMessage: 'Show less' },
  }),
  failedToLoad: defineMessage<{ count: MessageValue }>({
    id: 'groupedExtensionLoadingToast.failedToLoad',
    defaultMessage: '{count, plural, one {# extension} other {# extensions}} failed to load',
  }),
  loadingExtensions: defineMessage<{ count: MessageValue }>({
    id: 'groupedExtensionLoadingToast.loadingExtensions',
    defaultMessage: 'Loading {count, plural, one {# extension} other {# extensions}}...',
  }),
  partiallyLoaded: defineMessage<{ successCount: MessageValue; totalCount: MessageValue }>({
    id: 'groupedExtensionLoadingToast.partiallyLoaded',
    defaultMessage:
      'Loaded {successCount}/{totalCount, plural, one {# extension} other {# extensions}}',
  }),
  reasonServer: defineMessage<{ status: MessageValue }>({
    id: 'groupedExtensionLoadingToast.reasonServer',
    defaultMessage: 'Server error {status}',
  }),
  successfullyLoaded: defineMessage<{ count: MessageValue }>({
    id: 'groupedExtensionLoadingToast.successfullyLoaded',
    defaultMessage: 'Successfully loaded {count, plural, one {# extension} other {# extensions}}',
  }),
}

export const appShellMessages = defineMessages({
  toastNotifications: { id: 'appShell.toastNotifications', defaultMessage: 'Toast notifications' },
})

import { defineMessage, defineMessages, type MessageValue } from 'react-intl'

export const mcpAppRendererMessages = {
  ...defineMessages({
    appFallbackTitle: { id: 'mcpAppRenderer.appFallbackTitle', defaultMessage: 'App' },
    close: { id: 'mcpAppRenderer.close', defaultMessage: 'Close' },
    exitFullscreen: { id: 'mcpAppRenderer.exitFullscreen', defaultMessage: 'Exit fullscreen' },
    exitFullscreenTitle: {
      id: 'mcpAppRenderer.exitFullscreenTitle',
      defaultMessage: 'Exit fullscreen (Esc)',
    },
    fullscreen: { id: 'mcpAppRenderer.fullscreen', defaultMessage: 'Fullscreen' },
    movePipWindow: {
      id: 'mcpAppRenderer.movePipWindow',
      defaultMessage: 'Move Picture-in-Picture window',
    },
    pictureInPicture: {
      id: 'mcpAppRenderer.pictureInPicture',
      defaultMessage: 'Picture-in-Picture',
    },
    playingInPip: {
      id: 'mcpAppRenderer.playingInPip',
      defaultMessage: 'Playing in Picture-in-Picture',
    },
    resizePipWindow: {
      id: 'mcpAppRenderer.resizePipWindow',
      defaultMessage: 'Resize Picture-in-Picture window',
    },
    failedToInitSandbox: {
      id: 'mcpAppRenderer.failedToInitSandbox',
      defaultMessage: 'Failed to initialize sandbox proxy',
    },
    failedToLoadResource: {
      id: 'mcpAppRenderer.failedToLoadResource',
      defaultMessage: 'Failed to load resource',
    },
    invalidUrl: { id: 'mcpAppRenderer.invalidUrl', defaultMessage: 'Invalid URL' },
    loading: { id: 'mcpAppRenderer.loading', defaultMessage: 'Loading app…' },
    unsupportedBackendBody: {
      id: 'mcpAppRenderer.unsupportedBackendBody',
      defaultMessage:
        'This app needs a local sandbox proxy. It is only available when qem runs its own backend, so the data below is shown as plain text instead.',
    },
    unsupportedBackendTitle: {
      id: 'mcpAppRenderer.unsupportedBackendTitle',
      defaultMessage: 'Interactive app unavailable with an external backend',
    },
  }),
  extensionNotAvailable: defineMessage<{ name: MessageValue }>({
    id: 'mcpAppRenderer.extensionNotAvailable',
    defaultMessage:
      'Extension "{name}" is not enabled, so this app cannot load. Enable it in the extensions panel and try again.',
  }),
  loadFailed: defineMessage<{ message: MessageValue }>({
    id: 'mcpAppRenderer.loadFailed',
    defaultMessage: 'Failed to load app: {message}',
  }),
}

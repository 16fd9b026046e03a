import { defineMessage, defineMessages, type MessageValue } from 'react-intl'

export const baseChatMessages = {
  ...defineMessages({
    addToMessage: { id: 'baseChat.addToMessage', defaultMessage: 'Add to message' },
    compactRunning: {
      id: 'baseChat.compactRunning',
      defaultMessage:
        'Compacting this conversation — the long history becomes a summary; conclusions and open items are kept.',
    },
    failedToLoadSession: {
      id: 'baseChat.failedToLoadSession',
      defaultMessage: 'Failed to Load Session',
    },
    goHome: { id: 'baseChat.goHome', defaultMessage: 'Go home' },
    jumpToMessage: { id: 'baseChat.jumpToMessage', defaultMessage: 'Jump to this message' },
    networkOffline: {
      id: 'baseChat.networkOffline',
      defaultMessage:
        'Network connection lost. Waiting for the network to recover; your conversation will resume automatically.',
    },
    reconnecting: { id: 'baseChat.reconnecting', defaultMessage: 'Connection lost. Reconnecting…' },
    regenerateDeletesLater: {
      id: 'baseChat.regenerateDeletesLater',
      defaultMessage: 'Answer again, and delete everything that was said after this reply?',
    },
    resumeCancel: { id: 'baseChat.resumeCancel', defaultMessage: 'Cancel auto-resume' },
    resumeRetry: { id: 'baseChat.resumeRetry', defaultMessage: 'Retry now' },
    resumeSideEffects: {
      id: 'baseChat.resumeSideEffects',
      defaultMessage: 'Some actions already ran; the resume will not repeat them.',
    },
    resumeWaiting: {
      id: 'baseChat.resumeWaiting',
      defaultMessage:
        'Connection lost — this turn will resume automatically once the network is back.',
    },
    retry: { id: 'baseChat.retry', defaultMessage: 'Retry' },
    scrollToBottom: { id: 'baseChat.scrollToBottom', defaultMessage: 'Jump to latest message' },
  }),
  resumeCountdown: defineMessage<{ seconds: MessageValue }>({
    id: 'baseChat.resumeCountdown',
    defaultMessage: 'in {seconds}s',
  }),
  resumeExhausted: defineMessage<{ max: MessageValue }>({
    id: 'baseChat.resumeExhausted',
    defaultMessage: 'Automatic resume failed {max} times — retry manually.',
  }),
  resumeRunning: defineMessage<{ attempt: MessageValue; max: MessageValue }>({
    id: 'baseChat.resumeRunning',
    defaultMessage: 'Resuming this turn automatically ({attempt}/{max})…',
  }),
}

export const recipeHeaderMessages = defineMessages({
  recipeLabel: { id: 'recipeHeader.recipeLabel', defaultMessage: 'Recipe' },
})

import { defineMessages } from 'react-intl'

export const continuationAbandonedMessages = defineMessages({
  body: {
    id: 'continuationAbandoned.body',
    defaultMessage:
      'This conversation still has unfinished work. Say "continue" in the chat to pick it up.',
  },
  title: { id: 'continuationAbandoned.title', defaultMessage: 'Auto-continue stopped' },
  whyBudget: {
    id: 'continuationAbandoned.whyBudget',
    defaultMessage: 'reason: the automatic continuation budget is used up',
  },
  whyBusy: {
    id: 'continuationAbandoned.whyBusy',
    defaultMessage: 'reason: the conversation stayed busy',
  },
  whyNoProgress: {
    id: 'continuationAbandoned.whyNoProgress',
    defaultMessage: 'reason: it stopped making progress on the remaining plan items',
  },
})

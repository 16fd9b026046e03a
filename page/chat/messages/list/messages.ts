/*
 * Declares the ids and default English texts of the message list and of the notice about used-up
 * credits, for react-intl to format. Texts without placeholders are grouped in `defineMessages`,
 * while each text with placeholders has its own `defineMessage`, whose type parameter names the
 * values it takes.
 */
import { defineMessage, defineMessages, type MessageValue } from 'react-intl'

/**
 * The names in braces must match the keys of the type parameter, because values are filled in by
 * name: 55 and 200 give "Loading messages... (55/200)".
 */
export const progressiveMessageListMessages = {
  ...defineMessages({
    searchHint: {
      id: 'progressiveMessageList.searchHint',
      defaultMessage: 'Press Cmd/Ctrl+F to load all messages immediately for search',
    },
    showAllMessages: { id: 'progressiveMessageList.showAllMessages', defaultMessage: 'Show all' },
    you: { id: 'progressiveMessageList.you', defaultMessage: 'You' },
  }),
  hiddenMessages: defineMessage<{ head: MessageValue; tail: MessageValue; count: MessageValue }>({
    id: 'progressiveMessageList.hiddenMessages',
    defaultMessage:
      'Showing the first {head} and last {tail} messages ({count} earlier messages hidden)',
  }),
  loadingMessages: defineMessage<{ renderedCount: MessageValue; totalCount: MessageValue }>({
    id: 'progressiveMessageList.loadingMessages',
    defaultMessage: 'Loading messages... ({renderedCount}/{totalCount})',
  }),
  modelChanged: defineMessage<{ previousModel: MessageValue; currentModel: MessageValue }>({
    id: 'progressiveMessageList.modelChanged',
    defaultMessage: 'Model changed: {previousModel} → {currentModel}',
  }),
}

export const creditsExhaustedNotificationMessages = defineMessages({
  addCredits: { id: 'creditsExhaustedNotification.addCredits', defaultMessage: 'Add credits' },
  insufficientCredits: {
    id: 'creditsExhaustedNotification.insufficientCredits',
    defaultMessage: 'Insufficient Credits',
  },
})

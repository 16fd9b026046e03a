import { defineMessage, defineMessages, type MessageValue } from 'react-intl'

export const messageQueueMessages = {
  ...defineMessages({
    cancel: { id: 'messageQueue.cancel', defaultMessage: 'Cancel' },
    cannotSendWhileEditing: {
      id: 'messageQueue.cannotSendWhileEditing',
      defaultMessage: 'Cannot send while editing',
    },
    clearAll: { id: 'messageQueue.clearAll', defaultMessage: 'Clear All' },
    collapseQueue: { id: 'messageQueue.collapseQueue', defaultMessage: 'Collapse queue' },
    dragToReorder: {
      id: 'messageQueue.dragToReorder',
      defaultMessage: 'Drag messages to reorder priority',
    },
    expandQueue: { id: 'messageQueue.expandQueue', defaultMessage: 'Expand queue' },
    heldBack: {
      id: 'messageQueue.heldBack',
      defaultMessage: 'A message was held back - click "Send" to send it',
    },
    messageQueue: { id: 'messageQueue.messageQueue', defaultMessage: 'Message Queue' },
    next: { id: 'messageQueue.next', defaultMessage: 'Next' },
    paused: { id: 'messageQueue.paused', defaultMessage: 'Paused' },
    queuePaused: { id: 'messageQueue.queuePaused', defaultMessage: 'Queue Paused' },
    queuePausedCompact: {
      id: 'messageQueue.queuePausedCompact',
      defaultMessage: 'Queue paused - click "Send" or add new message to resume',
    },
    queuePausedExpanded: {
      id: 'messageQueue.queuePausedExpanded',
      defaultMessage:
        'Queue paused by interruption. Use "Send Now" or add a new message to resume.',
    },
    removeFromQueue: {
      id: 'messageQueue.removeFromQueue',
      defaultMessage: 'Remove this message from queue',
    },
    save: { id: 'messageQueue.save', defaultMessage: 'Save' },
    sendNow: { id: 'messageQueue.sendNow', defaultMessage: 'Send this message now' },
    stopAndSend: {
      id: 'messageQueue.stopAndSend',
      defaultMessage: 'Stop current processing and send this message now',
    },
    waiting: { id: 'messageQueue.waiting', defaultMessage: 'waiting' },
  }),
  clickToEdit: defineMessage<{ content: MessageValue }>({
    id: 'messageQueue.clickToEdit',
    defaultMessage: '{content} (Click to edit)',
  }),
  messageCount: defineMessage<{ count: MessageValue; status: MessageValue }>({
    id: 'messageQueue.messageCount',
    defaultMessage: '{count, plural, one {# message} other {# messages}} {status}',
  }),
}

import { defineMessage, defineMessages, type MessageValue } from 'react-intl'

export const colabListMessages = {
  ...defineMessages({
    askQem: { id: 'colab.askQem', defaultMessage: 'Ask QEM' },
    askQemTooltip: {
      id: 'colab.askQemTooltip',
      defaultMessage: 'Ask QEM with this message as context',
    },
    attachmentNoName: { id: 'colab.attachmentNoName', defaultMessage: '[Attachment]' },
    copyMessage: { id: 'colab.copyMessage', defaultMessage: 'Copy message' },
    earlierMessage: { id: 'colab.earlierMessage', defaultMessage: 'Earlier message' },
    jumpToQuoted: { id: 'colab.jumpToQuoted', defaultMessage: 'Jump to the quoted message' },
    loadCapped: {
      id: 'colab.loadCapped',
      defaultMessage: 'older history stays on the server — search to jump there (Ctrl+F)',
    },
    loadEarlier: { id: 'colab.loadEarlier', defaultMessage: '↑ Load earlier messages' },
    mentionedYou: { id: 'colab.mentionedYou', defaultMessage: 'Mentioned you' },
    quote: { id: 'colab.quote', defaultMessage: 'Quote' },
    quoteMessage: { id: 'colab.quoteMessage', defaultMessage: 'Quote message' },
    readDetailTip: { id: 'colab.readDetailTip', defaultMessage: 'See who has read this' },
    readNobodyInGroup: {
      id: 'colab.readNobodyInGroup',
      defaultMessage: 'No one else in this group yet',
    },
    recall: { id: 'colab.recall', defaultMessage: 'Recall' },
    recallFailed: {
      id: 'colab.recallFailed',
      defaultMessage: 'Could not recall this message. Please try again.',
    },
    recallTooltip: { id: 'colab.recallTooltip', defaultMessage: 'Recall within 30 seconds' },
    showLess: { id: 'colab.showLess', defaultMessage: 'Show less' },
    viaQem: { id: 'colab.viaQem', defaultMessage: 'Sent via QEM' },
  }),
  attachmentQuote: defineMessage<{ name: MessageValue }>({
    id: 'colab.attachmentQuote',
    defaultMessage: '[Attachment] {name}',
  }),
  expandMore: defineMessage<{ chars: MessageValue }>({
    id: 'colab.expandMore',
    defaultMessage: '… more ({chars} chars)',
  }),
  quoteSeq: defineMessage<{ seq: MessageValue }>({
    id: 'colab.quoteSeq',
    defaultMessage: 'Quoting #{seq}',
  }),
  readProgress: defineMessage<{ read: MessageValue; total: MessageValue }>({
    id: 'colab.readProgress',
    defaultMessage: 'Read {read}/{total}',
  }),
  readSection: defineMessage<{ count: MessageValue }>({
    id: 'colab.readSection',
    defaultMessage: 'Read {count}',
  }),
  readUnreadOnly: defineMessage<{ total: MessageValue }>({
    id: 'colab.readUnreadOnly',
    defaultMessage: 'Unread {total}',
  }),
  recalledMessage: defineMessage<{ name: MessageValue }>({
    id: 'colab.recalledMessage',
    defaultMessage: '{name} recalled a message',
  }),
  shownCount: defineMessage<{ count: MessageValue }>({
    id: 'colab.shownCount',
    defaultMessage: '{count} shown',
  }),
  timeToday: defineMessage<{ time: MessageValue }>({
    id: 'colab.timeToday',
    defaultMessage: 'Today {time}',
  }),
  timeYesterday: defineMessage<{ time: MessageValue }>({
    id: 'colab.timeYesterday',
    defaultMessage: 'Yesterday {time}',
  }),
  unreadSection: defineMessage<{ count: MessageValue }>({
    id: 'colab.unreadSection',
    defaultMessage: 'Unread {count}',
  }),
}

import { defineMessage, defineMessages, type MessageValue } from 'react-intl'

export const consentMessages = {
  ...defineMessages({
    extensionAsks: { id: 'consent.extensionAsks', defaultMessage: 'An extension asks' },
    linkAsks: { id: 'consent.linkAsks', defaultMessage: 'A link asks for this' },
    showAll: { id: 'consent.showAll', defaultMessage: 'Show all' },
  }),
  blanks: defineMessage<{ count: MessageValue }>({
    id: 'consent.blanks',
    defaultMessage: '[{count} blanks]',
  }),
  lineBreaks: defineMessage<{ count: MessageValue }>({
    id: 'consent.lineBreaks',
    defaultMessage: '[{count} line breaks]',
  }),
}

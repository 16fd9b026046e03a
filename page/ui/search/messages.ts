import { defineMessage, defineMessages, type MessageValue } from 'react-intl'

export const searchBarMessages = {
  ...defineMessages({
    caseSensitive: { id: 'searchBar.caseSensitive', defaultMessage: 'Case Sensitive' },
    placeholder: { id: 'searchBar.placeholder', defaultMessage: 'Search conversation...' },
  }),
  close: defineMessage<{ shortcut: MessageValue }>({
    id: 'searchBar.close',
    defaultMessage: 'Close ({shortcut})',
  }),
  next: defineMessage<{ shortcut: MessageValue }>({
    id: 'searchBar.next',
    defaultMessage: 'Next ({shortcut})',
  }),
  previous: defineMessage<{ shortcut: MessageValue }>({
    id: 'searchBar.previous',
    defaultMessage: 'Previous ({shortcut})',
  }),
}

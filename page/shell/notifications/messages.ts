import { defineMessage, defineMessages, type MessageValue } from 'react-intl'

export const aqoNotificationsMessages = {
  ...defineMessages({
    empty: { id: 'aqoNotifications.empty', defaultMessage: 'No notifications yet' },
    error: { id: 'aqoNotifications.error', defaultMessage: 'Failed to load notifications' },
    loading: { id: 'aqoNotifications.loading', defaultMessage: 'Loading…' },
    markAllRead: { id: 'aqoNotifications.markAllRead', defaultMessage: 'Mark all read' },
    title: { id: 'aqoNotifications.title', defaultMessage: 'AQO Notifications' },
    viewAll: { id: 'aqoNotifications.viewAll', defaultMessage: 'View all notifications ↗' },
  }),
  unreadAria: defineMessage<{ count: MessageValue }>({
    id: 'aqoNotifications.unreadAria',
    defaultMessage: '{count} unread',
  }),
}

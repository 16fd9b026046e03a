import { defineMessage, defineMessages, type MessageValue } from 'react-intl'

export const sessionsMessages = {
  ...defineMessages({
    acpBadge: { id: 'sessions.acpBadge', defaultMessage: 'ACP' },
    actionDelete: { id: 'sessions.action.delete', defaultMessage: 'Delete session' },
    actionDuplicate: { id: 'sessions.action.duplicate', defaultMessage: 'Duplicate session' },
    actionEditName: { id: 'sessions.action.editName', defaultMessage: 'Edit session name' },
    actionExport: { id: 'sessions.action.export', defaultMessage: 'Export session' },
    actionExportJson: { id: 'sessions.action.exportJson', defaultMessage: 'JSON' },
    actionExportMarkdown: { id: 'sessions.action.exportMarkdown', defaultMessage: 'Markdown' },
    cancel: { id: 'sessions.cancel', defaultMessage: 'Cancel' },
    chatHistory: { id: 'sessions.chatHistory', defaultMessage: 'Chat history' },
    deleteMultipleTitle: {
      id: 'sessions.delete.multiple.title',
      defaultMessage: 'Delete Sessions',
    },
    deleteTitle: { id: 'sessions.delete.title', defaultMessage: 'Delete Session' },
    editPlaceholder: {
      id: 'sessions.edit.placeholder',
      defaultMessage: 'Enter session description',
    },
    editTitle: { id: 'sessions.edit.title', defaultMessage: 'Edit Session Description' },
    emptyDescription: {
      id: 'sessions.empty.description',
      defaultMessage: 'Your chat history will appear here',
    },
    emptyTitle: { id: 'sessions.empty.title', defaultMessage: 'No chat sessions found' },
    errorLoading: { id: 'sessions.error.loading', defaultMessage: 'Error Loading Sessions' },
    errorTryAgain: { id: 'sessions.error.tryAgain', defaultMessage: 'Try Again' },
    import: { id: 'sessions.import', defaultMessage: 'Import Session' },
    includeAcp: { id: 'sessions.includeAcp', defaultMessage: 'Include ACP sessions' },
    loadingMore: { id: 'sessions.loadingMore', defaultMessage: 'Loading more sessions...' },
    running: { id: 'sessions.running', defaultMessage: 'Running' },
    runningHint: {
      id: 'sessions.runningHint',
      defaultMessage:
        'This session is working — you can switch away, it keeps going and will be here when you come back',
    },
    save: { id: 'sessions.save', defaultMessage: 'Save' },
    saving: { id: 'sessions.saving', defaultMessage: 'Saving...' },
    scheduledJobs: { id: 'sessions.scheduledJobs', defaultMessage: 'Scheduled Jobs' },
    searchNoResults: {
      id: 'sessions.search.noResults',
      defaultMessage: 'No matching sessions found',
    },
    searchNoResultsDesc: {
      id: 'sessions.search.noResultsDesc',
      defaultMessage: 'Try adjusting your search terms',
    },
    searchPlaceholder: { id: 'sessions.searchPlaceholder', defaultMessage: 'Search history...' },
    select: { id: 'sessions.select', defaultMessage: 'Select' },
    selectAll: { id: 'sessions.select.all', defaultMessage: 'Select All' },
    selectNone: { id: 'sessions.select.none', defaultMessage: 'Deselect All' },
    toastDeleted: { id: 'sessions.toast.deleted', defaultMessage: 'Session deleted successfully' },
    toastExported: {
      id: 'sessions.toast.exported',
      defaultMessage: 'Session exported successfully',
    },
    toastImported: {
      id: 'sessions.toast.imported',
      defaultMessage: 'Session imported successfully',
    },
    toastUpdated: {
      id: 'sessions.toast.updated',
      defaultMessage: 'Session description updated successfully',
    },
    wechatBadge: { id: 'sessions.wechatBadge', defaultMessage: 'WeChat' },
  }),
  chatHistoryDesc: defineMessage<{ shortcut: MessageValue }>({
    id: 'sessions.chatHistoryDesc',
    defaultMessage: 'View and search your past conversations with Qem. {shortcut} to search.',
  }),
  deleteMessage: defineMessage<{ name: MessageValue }>({
    id: 'sessions.delete.message',
    defaultMessage:
      'Are you sure you want to delete the session "{name}"? This action cannot be undone.',
  }),
  deleteMultipleMessage: defineMessage<{ count: MessageValue }>({
    id: 'sessions.delete.multiple.message',
    defaultMessage:
      'Are you sure you want to delete {count, plural, one {# session} other {# sessions}}? This action cannot be undone.',
  }),
  scheduledJobsCount: defineMessage<{ count: MessageValue }>({
    id: 'sessions.scheduledJobsCount',
    defaultMessage: '{count} {count, plural, one {job} other {jobs}}',
  }),
  selectSelectedCount: defineMessage<{ count: MessageValue }>({
    id: 'sessions.select.selectedCount',
    defaultMessage: '{count} selected',
  }),
  toastDeleteFailed: defineMessage<{ name: MessageValue; error: MessageValue }>({
    id: 'sessions.toast.deleteFailed',
    defaultMessage: 'Failed to delete session "{name}": {error}',
  }),
  toastDeleteFailedCount: defineMessage<{ count: MessageValue; error: MessageValue }>({
    id: 'sessions.toast.deleteFailedCount',
    defaultMessage: 'Failed to delete {count, plural, one {# session} other {# sessions}}: {error}',
  }),
  toastDeletedCount: defineMessage<{ count: MessageValue }>({
    id: 'sessions.toast.deletedCount',
    defaultMessage: 'Deleted {count, plural, one {# session} other {# sessions}}',
  }),
  toastDuplicateFailed: defineMessage<{ error: MessageValue }>({
    id: 'sessions.toast.duplicateFailed',
    defaultMessage: 'Failed to duplicate session: {error}',
  }),
  toastDuplicated: defineMessage<{ name: MessageValue }>({
    id: 'sessions.toast.duplicated',
    defaultMessage: 'Session "{name}" duplicated successfully',
  }),
  toastExportFailed: defineMessage<{ error: MessageValue }>({
    id: 'sessions.toast.exportFailed',
    defaultMessage: 'Failed to export session: {error}',
  }),
  toastImportFailed: defineMessage<{ error: MessageValue }>({
    id: 'sessions.toast.importFailed',
    defaultMessage: 'Failed to import session: {error}',
  }),
  toastUpdateFailed: defineMessage<{ error: MessageValue }>({
    id: 'sessions.toast.updateFailed',
    defaultMessage: 'Failed to update session description: {error}',
  }),
}

import { defineMessage, defineMessages, type MessageValue } from 'react-intl'

export const navMessages = {
  ...defineMessages({
    aqoSignInHint: {
      id: 'nav.aqoSignInHint',
      defaultMessage: 'AQO not signed in — sign in to see project groups',
    },
    aqoSignInTip: {
      id: 'nav.aqoSignInTip',
      defaultMessage: 'Open Settings → Account to sign in to AQO',
    },
    clear: { id: 'nav.clear', defaultMessage: 'Clear' },
    clearSearch: { id: 'nav.clearSearch', defaultMessage: 'Clear search' },
    collapseGroups: { id: 'nav.collapseGroups', defaultMessage: 'Collapse' },
    leadsWithoutGroup: { id: 'nav.leadsWithoutGroup', defaultMessage: 'Deals without a group' },
    leadsWithoutGroupTip: {
      id: 'nav.leadsWithoutGroupTip',
      defaultMessage:
        'Matches your search but has no project group yet — open it in AQO to create one',
    },
    msgHitGroup: { id: 'nav.msgHitGroup', defaultMessage: 'Project group' },
    msgHits: { id: 'nav.msgHits', defaultMessage: 'In messages' },
    noMatchHint: {
      id: 'nav.noMatchHint',
      defaultMessage:
        'Try another word, or clear the search and refresh from the button on the right',
    },
    pinFixed: {
      id: 'nav.pinFixed',
      defaultMessage: 'This group is a system pin and cannot be unpinned',
    },
    pinGroup: { id: 'nav.pinGroup', defaultMessage: 'Pin to top (only affects my list)' },
    pinSystem: { id: 'nav.pinSystem', defaultMessage: 'System pin — can’t be unpinned' },
    projectGroupsLabel: { id: 'nav.projectGroupsLabel', defaultMessage: 'AQO project groups' },
    projectGroupsTitle: {
      id: 'nav.projectGroupsTitle',
      defaultMessage: 'AQO project collaboration groups',
    },
    refreshLocalTip: { id: 'nav.refreshLocalTip', defaultMessage: 'Refresh conversations' },
    refreshTip: { id: 'nav.refreshTip', defaultMessage: 'Refresh every group' },
    refreshing: { id: 'nav.refreshing', defaultMessage: 'Refreshing…' },
    searchAria: { id: 'nav.searchAria', defaultMessage: 'Search chats or project groups' },
    searchPlaceholder: {
      id: 'nav.searchPlaceholder',
      defaultMessage: 'Search chats / project groups',
    },
    synced: { id: 'nav.synced', defaultMessage: 'Synced' },
    unpinGroup: { id: 'nav.unpinGroup', defaultMessage: 'Unpin' },
  }),
  actionFailed: defineMessage<{ reason: MessageValue }>({
    id: 'nav.actionFailed',
    defaultMessage: 'Action failed: {reason}',
  }),
  groupsError: defineMessage<{ error: MessageValue }>({
    id: 'nav.groupsError',
    defaultMessage: 'Project groups failed to load: {error}',
  }),
  matchCount: defineMessage<{ count: MessageValue; query: MessageValue }>({
    id: 'nav.matchCount',
    defaultMessage: '{count} matches for "{query}"',
  }),
  noMatchTerms: defineMessage<{ query: MessageValue }>({
    id: 'nav.noMatchTerms',
    defaultMessage: 'No matches for "{query}"',
  }),
  openDealInAqo: defineMessage<{ name: MessageValue }>({
    id: 'nav.openDealInAqo',
    defaultMessage: 'Open {name} in AQO',
  }),
  pinLimit: defineMessage<{ limit: MessageValue }>({
    id: 'nav.pinLimit',
    defaultMessage: 'At most {limit} pinned groups — unpin one first',
  }),
  showMoreProjects: defineMessage<{ count: MessageValue }>({
    id: 'nav.showMoreProjects',
    defaultMessage: 'Show {count} earlier project groups',
  }),
  syncedGroups: defineMessage<{ count: MessageValue }>({
    id: 'nav.syncedGroups',
    defaultMessage: '{count, plural, one {# project group} other {# project groups}}',
  }),
}

export const navigationMessages = defineMessages({
  itemAbout: { id: 'navigation.itemAbout', defaultMessage: 'About' },
  itemAccount: { id: 'navigation.itemAccount', defaultMessage: 'Account' },
  itemApps: { id: 'navigation.itemApps', defaultMessage: 'Apps' },
  itemColab: { id: 'navigation.itemColab', defaultMessage: 'Project groups' },
  itemExtensions: { id: 'navigation.itemExtensions', defaultMessage: 'Extensions' },
  itemHome: { id: 'navigation.itemHome', defaultMessage: 'New Chat' },
  itemRecipes: { id: 'navigation.itemRecipes', defaultMessage: 'Recipes' },
  itemScheduler: { id: 'navigation.itemScheduler', defaultMessage: 'Scheduler' },
  itemSessions: { id: 'navigation.itemSessions', defaultMessage: 'Session History' },
  itemSettings: { id: 'navigation.itemSettings', defaultMessage: 'Settings' },
  itemSkills: { id: 'navigation.itemSkills', defaultMessage: 'Skills' },
  itemTools: { id: 'navigation.itemTools', defaultMessage: 'Tools' },
  itemWeChat: { id: 'navigation.itemWeChat', defaultMessage: 'WeChat' },
})

export const navigationPanelMessages = defineMessages({
  chats: { id: 'navigationPanel.chats', defaultMessage: 'Chats' },
  loadingChats: { id: 'navigationPanel.loadingChats', defaultMessage: 'Loading chats…' },
  metaCreated: { id: 'navigationPanel.metaCreated', defaultMessage: 'Created' },
  metaDirectory: { id: 'navigationPanel.metaDirectory', defaultMessage: 'Directory' },
  metaModel: { id: 'navigationPanel.metaModel', defaultMessage: 'Model' },
  metaStatus: { id: 'navigationPanel.metaStatus', defaultMessage: 'Status' },
  metaUpdated: { id: 'navigationPanel.metaUpdated', defaultMessage: 'Updated' },
  noChats: { id: 'navigationPanel.noChats', defaultMessage: 'No recent chats' },
  statusError: { id: 'navigationPanel.statusError', defaultMessage: 'Error' },
  statusIdle: { id: 'navigationPanel.statusIdle', defaultMessage: 'Idle' },
  statusStreaming: { id: 'navigationPanel.statusStreaming', defaultMessage: 'Streaming' },
  statusUnread: { id: 'navigationPanel.statusUnread', defaultMessage: 'Unread activity' },
})

export const sessionIndicatorsMessages = defineMessages({
  error: { id: 'sessionIndicators.error', defaultMessage: 'Session encountered an error' },
  newActivity: { id: 'sessionIndicators.newActivity', defaultMessage: 'Has new activity' },
  streaming: { id: 'sessionIndicators.streaming', defaultMessage: 'Streaming' },
})

export const inlineEditTextMessages = defineMessages({
  clickToEdit: { id: 'inlineEditText.clickToEdit', defaultMessage: 'Click to edit' },
  doubleClickToEdit: {
    id: 'inlineEditText.doubleClickToEdit',
    defaultMessage: 'Double-click to edit',
  },
  enterText: { id: 'inlineEditText.enterText', defaultMessage: 'Enter text' },
  failedToSave: { id: 'inlineEditText.failedToSave', defaultMessage: 'Failed to save' },
})

export const sessionRowMessages = defineMessages({
  queued: { id: 'messageQueue.queued', defaultMessage: 'queued' },
  returnToActive: { id: 'liveVoice.returnToActive', defaultMessage: 'Return to active Live voice' },
})

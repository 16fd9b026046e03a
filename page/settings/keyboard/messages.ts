/*
 * Holds the texts of the keyboard settings and of the shortcut recorder as react-intl message
 * descriptors, with the English wording as the default. Texts without placeholders are grouped in
 * defineMessages, while a text with placeholders gets its own defineMessage, whose type argument
 * names the values it needs. Both kinds are spread into one object, so components read them alike
 * and pass them to formatMessage. The conflict texts are used at different moments, so their
 * wording has to match the step that shows them.
 */
import { defineMessage, defineMessages, type MessageValue } from 'react-intl'

/**
 * The ids of regenerateReply and speakReply begin with qemMessage, unlike those of their
 * neighbours, so their translations are looked up there; giving them the common prefix would look
 * for other entries. The tests of the section find its controls by the English defaults, such as
 * "Reset All Shortcuts" and "Restart Required", because they render without translations. A new
 * wording therefore has to be changed there as well. The "Change" text also forms the accessible
 * name of a row's button, as in "Change: Settings", which tells the buttons of different rows
 * apart.
 */
export const keyboardShortcutsMessages = {
  ...defineMessages({
    alwaysOnTopDescription: {
      id: 'keyboardShortcuts.alwaysOnTopDescription',
      defaultMessage: 'Toggle window always on top',
    },
    alwaysOnTopLabel: { id: 'keyboardShortcuts.alwaysOnTopLabel', defaultMessage: 'Always on Top' },
    cancel: { id: 'keyboardShortcuts.cancel', defaultMessage: 'Cancel' },
    categoryApplication: {
      id: 'keyboardShortcuts.categoryApplication',
      defaultMessage: 'Application Shortcuts',
    },
    categoryApplicationDescription: {
      id: 'keyboardShortcuts.categoryApplicationDescription',
      defaultMessage: 'These shortcuts work when Qem is the active application',
    },
    categoryGlobal: { id: 'keyboardShortcuts.categoryGlobal', defaultMessage: 'Global Shortcuts' },
    categoryGlobalDescription: {
      id: 'keyboardShortcuts.categoryGlobalDescription',
      defaultMessage: 'These shortcuts work system-wide, even when Qem is not focused',
    },
    categorySearch: { id: 'keyboardShortcuts.categorySearch', defaultMessage: 'Search Shortcuts' },
    categorySearchDescription: {
      id: 'keyboardShortcuts.categorySearchDescription',
      defaultMessage: 'These shortcuts work when searching in a conversation',
    },
    categoryWindow: { id: 'keyboardShortcuts.categoryWindow', defaultMessage: 'Window Shortcuts' },
    categoryWindowDescription: {
      id: 'keyboardShortcuts.categoryWindowDescription',
      defaultMessage: 'These shortcuts control window behavior',
    },
    change: { id: 'keyboardShortcuts.change', defaultMessage: 'Change' },
    disabled: { id: 'keyboardShortcuts.disabled', defaultMessage: 'Disabled' },
    dismiss: { id: 'keyboardShortcuts.dismiss', defaultMessage: 'Dismiss' },
    findDescription: {
      id: 'keyboardShortcuts.findDescription',
      defaultMessage: 'Open search in conversation',
    },
    findLabel: { id: 'keyboardShortcuts.findLabel', defaultMessage: 'Find' },
    findNextDescription: {
      id: 'keyboardShortcuts.findNextDescription',
      defaultMessage: 'Jump to next search result',
    },
    findNextLabel: { id: 'keyboardShortcuts.findNextLabel', defaultMessage: 'Find Next' },
    findPreviousDescription: {
      id: 'keyboardShortcuts.findPreviousDescription',
      defaultMessage: 'Jump to previous search result',
    },
    findPreviousLabel: {
      id: 'keyboardShortcuts.findPreviousLabel',
      defaultMessage: 'Find Previous',
    },
    focusWindowDescription: {
      id: 'keyboardShortcuts.focusWindowDescription',
      defaultMessage: 'Bring Qem window to front from anywhere',
    },
    focusWindowLabel: {
      id: 'keyboardShortcuts.focusWindowLabel',
      defaultMessage: 'Focus Qem Window',
    },
    loading: { id: 'keyboardShortcuts.loading', defaultMessage: 'Loading...' },
    newChatDescription: {
      id: 'keyboardShortcuts.newChatDescription',
      defaultMessage: 'Create a new chat in the current window',
    },
    newChatLabel: { id: 'keyboardShortcuts.newChatLabel', defaultMessage: 'New Chat' },
    newChatWindowDescription: {
      id: 'keyboardShortcuts.newChatWindowDescription',
      defaultMessage: 'Open a new Qem window',
    },
    newChatWindowLabel: {
      id: 'keyboardShortcuts.newChatWindowLabel',
      defaultMessage: 'New Chat Window',
    },
    openDirectoryDescription: {
      id: 'keyboardShortcuts.openDirectoryDescription',
      defaultMessage: 'Open directory selection dialog',
    },
    openDirectoryLabel: {
      id: 'keyboardShortcuts.openDirectoryLabel',
      defaultMessage: 'Open Directory',
    },
    quickLauncherDescription: {
      id: 'keyboardShortcuts.quickLauncherDescription',
      defaultMessage: 'Open the quick launcher overlay',
    },
    quickLauncherLabel: {
      id: 'keyboardShortcuts.quickLauncherLabel',
      defaultMessage: 'Quick Launcher',
    },
    reassignShortcut: {
      id: 'keyboardShortcuts.reassignShortcut',
      defaultMessage: 'Reassign Shortcut',
    },
    regenerateReply: { id: 'qemMessage.regenerate', defaultMessage: 'Regenerate' },
    resetAllShortcuts: {
      id: 'keyboardShortcuts.resetAllShortcuts',
      defaultMessage: 'Reset All Shortcuts',
    },
    resetShortcutsDetail: {
      id: 'keyboardShortcuts.resetShortcutsDetail',
      defaultMessage: 'This will restore all shortcuts to their original configuration.',
    },
    resetShortcutsMessage: {
      id: 'keyboardShortcuts.resetShortcutsMessage',
      defaultMessage: 'Reset all keyboard shortcuts to their default values?',
    },
    resetShortcutsTitle: {
      id: 'keyboardShortcuts.resetShortcutsTitle',
      defaultMessage: 'Reset Keyboard Shortcuts',
    },
    resetToDefaultsDescription: {
      id: 'keyboardShortcuts.resetToDefaultsDescription',
      defaultMessage: 'Restore all keyboard shortcuts to their original configuration',
    },
    resetToDefaultsHeading: {
      id: 'keyboardShortcuts.resetToDefaultsHeading',
      defaultMessage: 'Reset to Defaults',
    },
    restartDescription: {
      id: 'keyboardShortcuts.restartDescription',
      defaultMessage:
        'Changes to application shortcuts (like New Chat, Settings, etc.) require restarting Qem to take effect. Global shortcuts (Focus Window, Quick Launcher) work immediately.',
    },
    restartRequired: {
      id: 'keyboardShortcuts.restartRequired',
      defaultMessage: 'Restart Required',
    },
    speakReply: { id: 'qemMessage.speakHint', defaultMessage: 'Read this reply aloud' },
    settingsDescription: {
      id: 'keyboardShortcuts.settingsDescription',
      defaultMessage: 'Open settings panel',
    },
    settingsLabel: { id: 'keyboardShortcuts.settingsLabel', defaultMessage: 'Settings' },
    shortcutConflictTitle: {
      id: 'keyboardShortcuts.shortcutConflictTitle',
      defaultMessage: 'Shortcut Conflict',
    },
    toggleNavigationDescription: {
      id: 'keyboardShortcuts.toggleNavigationDescription',
      defaultMessage: 'Show or hide the navigation menu',
    },
    toggleNavigationLabel: {
      id: 'keyboardShortcuts.toggleNavigationLabel',
      defaultMessage: 'Toggle Navigation',
    },
  }),
  shortcutConflictSaveDetail: defineMessage<{
    /**
     * The action that loses its keys. If New Chat has the keys that were just recorded for
     * Settings, this is "New Chat".
     */
    conflictLabel: MessageValue
    /**
     * The action that gets the keys, "Settings" in the same example. Swapping the two values would
     * ask the user to agree to the opposite.
     */
    targetLabel: MessageValue
  }>({
    id: 'keyboardShortcuts.shortcutConflictSaveDetail',
    defaultMessage:
      'Saving this will remove the shortcut from "{conflictLabel}" and assign it to "{targetLabel}". Do you want to continue?',
  }),
  shortcutConflictToggleDetail: defineMessage<{
    /**
     * Again the action that loses its keys. When Find is switched on while New Chat holds
     * Control+F, this is "New Chat" on Linux.
     */
    conflictLabel: MessageValue
    /**
     * The action being switched on, "Find" in that example. It gets its default keys back, not
     * those it had before it was switched off.
     */
    targetLabel: MessageValue
  }>({
    id: 'keyboardShortcuts.shortcutConflictToggleDetail',
    defaultMessage:
      'Enabling this will remove the shortcut from "{conflictLabel}" and assign it to "{targetLabel}". Do you want to continue?',
  }),
  shortcutConflictToggleMessage: defineMessage<{
    /**
     * The keys in their displayed form: the recorder passes "Ctrl+Shift+R" for
     * "CommandOrControl+Shift+R" on Linux in English.
     */
    shortcut: MessageValue
    /**
     * Whatever holds the keys already. In the recorder this is the label of a reserved
     * combination, not of an action from the settings.
     */
    conflictLabel: MessageValue
  }>({
    id: 'keyboardShortcuts.shortcutConflictToggleMessage',
    defaultMessage: 'The shortcut {shortcut} is already assigned to "{conflictLabel}".',
  }),
}

/**
 * The recorder has a cancel text with its own id, so it can be translated apart from the one
 * above. Its conflictWarning promises that saving will reassign the keys, so it suits a conflict
 * with another action, whose label it names. For reserved keys the recorder shows
 * shortcutConflictToggleMessage instead, which states the conflict without such a promise, because
 * the Save button is disabled then. The pressShortcut text stands in the field while it waits for
 * keys, and the tests look for it to see that a press was refused.
 */
export const shortcutRecorderMessages = {
  ...defineMessages({
    cancel: { id: 'shortcutRecorder.cancel', defaultMessage: 'Cancel' },
    clickToRecord: { id: 'shortcutRecorder.clickToRecord', defaultMessage: 'Click to record...' },
    pressShortcut: { id: 'shortcutRecorder.pressShortcut', defaultMessage: 'Press shortcut...' },
  }),
  conflictWarning: defineMessage<{ label: MessageValue }>({
    id: 'shortcutRecorder.conflictWarning',
    defaultMessage:
      'This shortcut is already used by {label}. Saving will reassign it to this action.',
  }),
}

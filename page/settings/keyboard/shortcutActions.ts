import type { MessageDescriptor } from 'react-intl'
import type { ShortcutAction } from '../../../bridge/settings'
import { keyboardShortcutsMessages as messages } from './messages'

type Category = 'global' | 'application' | 'search' | 'window'

interface ActionRow {
  action: ShortcutAction
  category: Category
  label: MessageDescriptor
  description: MessageDescriptor
}

/** Actions with configurable keys, in the order of the page. */
export const shortcutActions: readonly ActionRow[] = [
  {
    action: 'focusWindow',
    category: 'global',
    label: messages.focusWindowLabel,
    description: messages.focusWindowDescription,
  },
  {
    action: 'quickLauncher',
    category: 'global',
    label: messages.quickLauncherLabel,
    description: messages.quickLauncherDescription,
  },
  {
    action: 'newChat',
    category: 'application',
    label: messages.newChatLabel,
    description: messages.newChatDescription,
  },
  {
    action: 'newChatWindow',
    category: 'application',
    label: messages.newChatWindowLabel,
    description: messages.newChatWindowDescription,
  },
  {
    action: 'openDirectory',
    category: 'application',
    label: messages.openDirectoryLabel,
    description: messages.openDirectoryDescription,
  },
  {
    action: 'settings',
    category: 'application',
    label: messages.settingsLabel,
    description: messages.settingsDescription,
  },
  {
    action: 'find',
    category: 'search',
    label: messages.findLabel,
    description: messages.findDescription,
  },
  {
    action: 'findNext',
    category: 'search',
    label: messages.findNextLabel,
    description: messages.findNextDescription,
  },
  {
    action: 'findPrevious',
    category: 'search',
    label: messages.findPreviousLabel,
    description: messages.findPreviousDescription,
  },
  {
    action: 'alwaysOnTop',
    category: 'window',
    label: messages.alwaysOnTopLabel,
    description: messages.alwaysOnTopDescription,
  },
  {
    action: 'toggleNavigation',
    category: 'application',
    label: messages.toggleNavigationLabel,
    description: messages.toggleNavigationDescription,
  },
]

export const shortcutCategories: readonly {
  category: Category
  title: MessageDescriptor
  description: MessageDescriptor
}[] = [
  {
    category: 'global',
    title: messages.categoryGlobal,
    description: messages.categoryGlobalDescription,
  },
  {
    category: 'application',
    title: messages.categoryApplication,
    description: messages.categoryApplicationDescription,
  },
  {
    category: 'search',
    title: messages.categorySearch,
    description: messages.categorySearchDescription,
  },
  {
    category: 'window',
    title: messages.categoryWindow,
    description: messages.categoryWindowDescription,
  },
]

/** Whether the action's keys work while other applications have the focus. */
export const isGlobal = (action: ShortcutAction): boolean =>
  shortcutActions.some((row) => row.action === action && row.category === 'global')

/** Menu shortcuts are only read at start-up; global ones change at once. */
export const needsRestart = (action: ShortcutAction): boolean => !isGlobal(action)

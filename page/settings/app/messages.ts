/*
 * Supplies the texts for the app section of the settings, as one exported object per topic, from
 * appearance and startup to the command line and credentials. Each entry pairs an id, under which
 * translations are found, with an English default. Groups whose texts are all fixed go through
 * `defineMessages` alone; groups with placeholders spread their fixed texts and add
 * `defineMessage` entries typed with the values they need. Different texts need different ids even
 * across groups, since a translation is looked up by id and not by the object that holds the
 * entry.
 */
import { defineMessage, defineMessages, type MessageValue } from 'react-intl'

/**
 * `notificationsDescription` stands outside the fixed texts because the caller fills in its
 * `{link}`. The placeholder is part of the sentence, so a translation can move it to where its
 * grammar wants it; adding the link in code would fix its position for every language. The name in
 * the braces and the one in the type argument must match, as formatting looks the value up by
 * name. The sleep text mentions that the screen can still lock, so it promises only that the
 * computer stays awake.
 */
export const appearanceMessages = {
  ...defineMessages({
    appearanceDescription: {
      id: 'settings.appearance.description',
      defaultMessage: 'Configure how qem appears on your system',
    },
    appearanceTitle: { id: 'settings.appearance.title', defaultMessage: 'Appearance' },
    dockIconDescription: {
      id: 'settings.dockIcon.description',
      defaultMessage: 'Show qem in the dock',
    },
    dockIconTitle: { id: 'settings.dockIcon.title', defaultMessage: 'Dock icon' },
    menuBarIconDescription: {
      id: 'settings.menuBarIcon.description',
      defaultMessage: 'Show qem in the menu bar',
    },
    menuBarIconTitle: { id: 'settings.menuBarIcon.title', defaultMessage: 'Menu bar icon' },
    notificationsConfigGuide: {
      id: 'settings.notifications.configGuide',
      defaultMessage: 'Configuration guide',
    },
    notificationsOpenSettings: {
      id: 'settings.notifications.openSettings',
      defaultMessage: 'Open Settings',
    },
    notificationsSoundDescription: {
      id: 'settings.notifications.sound.description',
      defaultMessage:
        'Play a short sound for new notifications, project group messages, and finished tasks',
    },
    notificationsSoundTitle: {
      id: 'settings.notifications.sound.title',
      defaultMessage: 'Notification sounds',
    },
    notificationsTaskDescription: {
      id: 'settings.notifications.task.description',
      defaultMessage: 'Notify when Qem finishes a task while the window is in the background',
    },
    notificationsTaskTitle: {
      id: 'settings.notifications.task.title',
      defaultMessage: 'Task completion notifications',
    },
    notificationsTitle: { id: 'settings.notifications.title', defaultMessage: 'Notifications' },
    preventSleepDescription: {
      id: 'settings.preventSleep.description',
      defaultMessage:
        'Keep your computer awake while qem is running a task (screen can still lock)',
    },
    preventSleepTitle: { id: 'settings.preventSleep.title', defaultMessage: 'Prevent Sleep' },
  }),
  notificationsDescription: defineMessage<{ link: MessageValue }>({
    id: 'settings.notifications.description',
    defaultMessage: 'Notifications are managed by your OS - {link}',
  }),
}

/**
 * Contains two parallel lists of four steps, one for macOS and one for Windows, each with its own
 * opening line. The numbers in the names carry the order, so adding or moving a step means
 * renumbering its neighbours. The steps quote names from the system's own settings and have to
 * follow those. `close` has the general id `settings.close` rather than one under the
 * notifications prefix, so changing all ids here by one pattern would cut it off from its
 * translations.
 */
export const notificationsHelpMessages = defineMessages({
  close: { id: 'settings.close', defaultMessage: 'Close' },
  notificationsModalMacInstructions: {
    id: 'settings.notifications.modal.macInstructions',
    defaultMessage: 'To enable notifications on macOS:',
  },
  notificationsModalMacStep1: {
    id: 'settings.notifications.modal.macStep1',
    defaultMessage: 'Open System Preferences',
  },
  notificationsModalMacStep2: {
    id: 'settings.notifications.modal.macStep2',
    defaultMessage: 'Click on Notifications',
  },
  notificationsModalMacStep3: {
    id: 'settings.notifications.modal.macStep3',
    defaultMessage: 'Find and select qem in the application list',
  },
  notificationsModalMacStep4: {
    id: 'settings.notifications.modal.macStep4',
    defaultMessage: 'Enable notifications and adjust settings as desired',
  },
  notificationsModalTitle: {
    id: 'settings.notifications.modal.title',
    defaultMessage: 'How to Enable Notifications',
  },
  notificationsModalWinInstructions: {
    id: 'settings.notifications.modal.winInstructions',
    defaultMessage: 'To enable notifications on Windows:',
  },
  notificationsModalWinStep1: {
    id: 'settings.notifications.modal.winStep1',
    defaultMessage: 'Open Settings',
  },
  notificationsModalWinStep2: {
    id: 'settings.notifications.modal.winStep2',
    defaultMessage: 'Go to System > Notifications',
  },
  notificationsModalWinStep3: {
    id: 'settings.notifications.modal.winStep3',
    defaultMessage: 'Find and select qem in the application list',
  },
  notificationsModalWinStep4: {
    id: 'settings.notifications.modal.winStep4',
    defaultMessage: 'Toggle notifications on and adjust settings as desired',
  },
})

/**
 * The texts have to state the side effects of each option. With close-to-tray on, closing the
 * window doesn't end the app, so the description points to Quit in the tray menu. The startup text
 * says that the app starts hidden, so that a missing window isn't taken for a failed start. The
 * restart text speaks only of unexpected exits and so promises no relaunch after an ordinary quit.
 * The `windowBackground` pair describes the subject as a whole instead of a single option.
 */
export const startupMessages = defineMessages({
  autoRestartDescription: {
    id: 'settings.autoRestart.description',
    defaultMessage: 'Relaunch qem automatically if it exits unexpectedly',
  },
  autoRestartTitle: { id: 'settings.autoRestart.title', defaultMessage: 'Restart after crashes' },
  closeToTrayDescription: {
    id: 'settings.closeToTray.description',
    defaultMessage:
      'Closing the window keeps qem running in the menu bar / system tray. Use Quit in the tray menu to fully exit',
  },
  closeToTrayTitle: {
    id: 'settings.closeToTray.title',
    defaultMessage: 'Keep running in background',
  },
  launchOnStartupDescription: {
    id: 'settings.launchOnStartup.description',
    defaultMessage: 'Start qem automatically when you sign in, hidden in the background',
  },
  launchOnStartupTitle: {
    id: 'settings.launchOnStartup.title',
    defaultMessage: 'Launch at system startup',
  },
  windowBackgroundDescription: {
    id: 'settings.windowBackground.description',
    defaultMessage: 'Control how qem behaves when its window is closed and when the system starts',
  },
  windowBackgroundTitle: {
    id: 'settings.windowBackground.title',
    defaultMessage: 'Window & startup',
  },
})

/**
 * These ids start with `settings.theme`, those of the theme names below with `themeSelector`. Both
 * groups have an entry that reads "Theme", and with two ids each can be translated on its own.
 */
export const themeMessages = defineMessages({
  themeDescription: {
    id: 'settings.theme.description',
    defaultMessage: 'Customize the look and feel of qem',
  },
  themeTitle: { id: 'settings.theme.title', defaultMessage: 'Theme' },
})

/**
 * `theme` is the label and the other entries are choices, so code that goes over the whole object
 * would have to leave it out. The entries are sorted by name, which says nothing about the order
 * on screen.
 */
export const themeSelectorMessages = defineMessages({
  aura: { id: 'themeSelector.aura', defaultMessage: 'Aura' },
  dark: { id: 'themeSelector.dark', defaultMessage: 'Dark' },
  light: { id: 'themeSelector.light', defaultMessage: 'Light' },
  system: { id: 'themeSelector.system', defaultMessage: 'System' },
  theme: { id: 'themeSelector.theme', defaultMessage: 'Theme' },
})

/**
 * The language names pass through translation like other texts, so they can follow the display
 * language: with a German translation loaded, `languageGerman` may read "Deutsch". Chinese has two
 * entries, told apart by region in the name and by script in the text, `zhCN` for Simplified and
 * `zhTW` for Traditional; swapping them would offer the wrong script. The title, the description
 * and the system default are sorted in among the languages, so the object as a whole is no list of
 * languages. A further language needs an entry of its own here.
 */
export const languageMessages = defineMessages({
  languageDescription: {
    id: 'settings.language.description',
    defaultMessage: 'Choose the display language for qem',
  },
  languageEnglish: { id: 'settings.language.english', defaultMessage: 'English' },
  languageFrench: { id: 'settings.language.french', defaultMessage: 'French' },
  languageGerman: { id: 'settings.language.german', defaultMessage: 'German' },
  languageHindi: { id: 'settings.language.hindi', defaultMessage: 'Hindi' },
  languageIndonesian: { id: 'settings.language.indonesian', defaultMessage: 'Indonesian' },
  languageItalian: { id: 'settings.language.italian', defaultMessage: 'Italian' },
  languageJapanese: { id: 'settings.language.japanese', defaultMessage: 'Japanese' },
  languageKorean: { id: 'settings.language.korean', defaultMessage: 'Korean' },
  languageMalay: { id: 'settings.language.malay', defaultMessage: 'Malay' },
  languagePortuguese: { id: 'settings.language.portuguese', defaultMessage: 'Portuguese' },
  languageRussian: { id: 'settings.language.russian', defaultMessage: 'Russian' },
  languageSpanish: { id: 'settings.language.spanish', defaultMessage: 'Spanish' },
  languageSystemDefault: {
    id: 'settings.language.systemDefault',
    defaultMessage: 'System Default',
  },
  languageTitle: { id: 'settings.language.title', defaultMessage: 'Language' },
  languageTurkish: { id: 'settings.language.turkish', defaultMessage: 'Turkish' },
  languageVietnamese: { id: 'settings.language.vietnamese', defaultMessage: 'Vietnamese' },
  languageZhCN: { id: 'settings.language.zhCN', defaultMessage: 'Chinese (Simplified)' },
  languageZhTW: { id: 'settings.language.zhTW', defaultMessage: 'Chinese (Traditional)' },
})

/**
 * Loading and updating have separate error texts, so a failed read isn't reported as a failed
 * change, while `configErrorTitle` is general enough to head either. The visible title is
 * "Privacy" although names and ids speak of telemetry, which matters when searching for a text
 * seen on screen. `toggleLabel` and `toggleDescription` both call the data anonymous; they make
 * the same promise and have to change together.
 */
export const telemetrySettingsMessages = defineMessages({
  configErrorTitle: {
    id: 'telemetrySettings.configErrorTitle',
    defaultMessage: 'Configuration Error',
  },
  description: {
    id: 'telemetrySettings.description',
    defaultMessage: 'Control how your data is used',
  },
  learnMore: { id: 'telemetrySettings.learnMore', defaultMessage: 'Learn more' },
  loadError: {
    id: 'telemetrySettings.loadError',
    defaultMessage: 'Failed to load telemetry settings.',
  },
  title: { id: 'telemetrySettings.title', defaultMessage: 'Privacy' },
  toggleDescription: {
    id: 'telemetrySettings.toggleDescription',
    defaultMessage: 'Help improve qem by sharing anonymous usage statistics.',
  },
  toggleLabel: { id: 'telemetrySettings.toggleLabel', defaultMessage: 'Anonymous usage data' },
  updateError: {
    id: 'telemetrySettings.updateError',
    defaultMessage: 'Failed to update telemetry settings.',
  },
})

/**
 * `flatpakHint` ends in a colon because the alias has to be shown right after it.
 * `newTerminalHint` is there since a shell that is already open may keep its old PATH. In
 * `pathHint` the backticks, `$HOME` and `$PATH` are plain characters, as the message syntax marks
 * placeholders with braces alone. `outdated` takes two values: 1.2.0 and 1.3.0 give "v1.2.0 →
 * v1.3.0 available". The "v" belongs to the text, so versions must be passed without it or it
 * would appear twice.
 */
export const cliCommandMessages = {
  ...defineMessages({
    description: {
      id: 'settings.cliCommand.description',
      defaultMessage: 'Make the qem CLI available in your terminal',
    },
    devHint: {
      id: 'settings.cliCommand.devHint',
      defaultMessage: "No 'qem' command was found on this system.",
    },
    flatpakHint: {
      id: 'settings.cliCommand.flatpakHint',
      defaultMessage:
        'Flatpak apps cannot install commands to the system PATH. Add this alias to your shell profile instead:',
    },
    install: { id: 'settings.cliCommand.install', defaultMessage: 'Install qem Command' },
    newTerminalHint: {
      id: 'settings.cliCommand.newTerminalHint',
      defaultMessage: 'Open a new terminal window to use it.',
    },
    pathHint: {
      id: 'settings.cliCommand.pathHint',
      defaultMessage:
        'This directory is not on your PATH by default — add `export PATH="$HOME/.local/bin:$PATH"` to your shell profile.',
    },
    title: { id: 'settings.cliCommand.title', defaultMessage: 'Command line' },
    uninstall: { id: 'settings.cliCommand.uninstall', defaultMessage: 'Remove' },
    update: { id: 'settings.cliCommand.update', defaultMessage: 'Update' },
  }),
  conflict: defineMessage<{ target: MessageValue }>({
    id: 'settings.cliCommand.conflict',
    defaultMessage:
      'A different qem was found at {target}. Remove it first if you want qem Desktop to manage the command.',
  }),
  installedAt: defineMessage<{ target: MessageValue }>({
    id: 'settings.cliCommand.installedAt',
    defaultMessage: 'Installed at {target}',
  }),
  outdated: defineMessage<{ version: MessageValue; latest: MessageValue }>({
    id: 'settings.cliCommand.outdated',
    defaultMessage: 'v{version} → v{latest} available',
  }),
  upToDate: defineMessage<{ version: MessageValue }>({
    id: 'settings.cliCommand.upToDate',
    defaultMessage: 'v{version} (up to date)',
  }),
}

/**
 * The title repeats the wording of `cliCommandMessages.title` under an id of its own, so the two
 * can be translated apart. Rewording "Command line" therefore means changing both.
 */
export const cliCommandCardMessages = defineMessages({
  description: {
    id: 'settings.cliCommandCard.description',
    defaultMessage: 'Use the qem CLI from your terminal',
  },
  title: { id: 'settings.cliCommandCard.title', defaultMessage: 'Command line' },
})

/**
 * The description names the same two actions that the entries below it label, reporting a problem
 * and requesting a feature. Adding or dropping an action means rewording that sentence too. The
 * ampersand in the title needs no escape, as the message syntax gives it no meaning.
 */
export const helpMessages = defineMessages({
  helpDescription: {
    id: 'settings.help.description',
    defaultMessage: 'Help us improve qem by reporting issues or requesting new features',
  },
  helpReportBug: { id: 'settings.help.reportBug', defaultMessage: 'Report a Bug' },
  helpRequestFeature: { id: 'settings.help.requestFeature', defaultMessage: 'Request a Feature' },
  helpTitle: { id: 'settings.help.title', defaultMessage: 'Help & feedback' },
})

/**
 * `deleteCredential` and `deleteTitle` read the same in English but have separate ids, so a
 * translation can word them differently. `deleteMessage` needs both its values: the name "work"
 * and the provider "local" give "Delete the work credential for local?". In `expiresAt`, `{date}`
 * is a bare placeholder without a date format, so the caller has to pass a date already formatted
 * for the reader's locale. Failures to configure or delete carry the error in their text, while
 * `failedToLoad` is fixed and any details have to be shown beside it.
 */
export const authSettingsMessages = {
  ...defineMessages({
    activeProviderWarning: {
      id: 'authSettings.activeProviderWarning',
      defaultMessage:
        'This is the active provider. New requests may fail until you configure another credential.',
    },
    cancel: { id: 'authSettings.cancel', defaultMessage: 'Cancel' },
    delete: { id: 'authSettings.delete', defaultMessage: 'Delete' },
    deleteCredential: { id: 'authSettings.deleteCredential', defaultMessage: 'Delete credential' },
    deleteTitle: { id: 'authSettings.deleteTitle', defaultMessage: 'Delete credential' },
    deleted: { id: 'authSettings.deleted', defaultMessage: 'Credential deleted' },
    description: {
      id: 'authSettings.description',
      defaultMessage: 'Manage provider credentials stored locally by qem.',
    },
    empty: {
      id: 'authSettings.empty',
      defaultMessage: 'No locally stored provider credentials were found.',
    },
    failedToLoad: {
      id: 'authSettings.failedToLoad',
      defaultMessage: 'Failed to load provider credentials',
    },
    loading: { id: 'authSettings.loading', defaultMessage: 'Loading credentials...' },
    reauthorize: { id: 'authSettings.reauthorize', defaultMessage: 'Reauthorize' },
    signIn: { id: 'authSettings.signIn', defaultMessage: 'Sign in' },
    signedIn: { id: 'authSettings.signedIn', defaultMessage: 'Credential configured' },
    storageProviderCache: {
      id: 'authSettings.storageProviderCache',
      defaultMessage: 'Provider cache',
    },
    storageSecretStore: { id: 'authSettings.storageSecretStore', defaultMessage: 'Secret store' },
    title: { id: 'authSettings.title', defaultMessage: 'Provider Credentials' },
  }),
  deleteMessage: defineMessage<{ name: MessageValue; provider: MessageValue }>({
    id: 'authSettings.deleteMessage',
    defaultMessage: 'Delete the {name} credential for {provider}?',
  }),
  expiresAt: defineMessage<{ date: MessageValue }>({
    id: 'authSettings.expiresAt',
    defaultMessage: 'Expires {date}',
  }),
  failedToConfigure: defineMessage<{ error: MessageValue }>({
    id: 'authSettings.failedToConfigure',
    defaultMessage: 'Failed to configure credential: {error}',
  }),
  failedToDelete: defineMessage<{ error: MessageValue }>({
    id: 'authSettings.failedToDelete',
    defaultMessage: 'Failed to delete credential: {error}',
  }),
}

/** The application's settings: one table of defaults for host and pages. */

export type ShortcutAction =
  | 'focusWindow'
  | 'quickLauncher'
  | 'screenshot'
  | 'newChat'
  | 'newChatWindow'
  | 'openDirectory'
  | 'settings'
  | 'find'
  | 'findNext'
  | 'findPrevious'
  | 'alwaysOnTop'
  | 'toggleNavigation'

/** An accelerator such as "CommandOrControl+N"; null or an empty text switches the action off. */
export type KeyboardShortcuts = Record<ShortcutAction, string | null>

export const languages = [
  'system',
  'en',
  'es',
  'fr',
  'de',
  'it',
  'pt',
  'id',
  'ms',
  'vi',
  'hi',
  'ja',
  'ko',
  'ru',
  'tr',
  'zh-CN',
  'zh-TW',
] as const

export type Language = (typeof languages)[number]

export type ThemeId = 'light' | 'dark' | 'aura'

/** The connection to an external backend, such as a Hox site. */
export interface ExternalQemd {
  enabled: boolean
  url: string
  secret: string
  workingDir?: string
  certFingerprint?: string
}

export interface KestroVoice {
  asrEnabled: boolean
  asrAutoSend: boolean
  asrUrl: string
  asrToken: string
  asrAuthUrl: string
  asrAuthUsername: string
  asrAuthPassword: string
  ttsEnabled: boolean
  ttsAutoSpeak: boolean
  voiceCallMode: boolean
  ttsBaseUrl: string
  ttsApiPath: string
  ttsClientId: string
  ttsVoiceId: string
  ttsSpeed: number
  ttsTrimLeadingMs: number
}

export interface RecentModel {
  provider: string
  model: string
}

export interface AppSettings {
  showMenuBarIcon: boolean
  showDockIcon: boolean
  enableWakelock: boolean
  enableNotifications: boolean
  notificationSounds: boolean
  enableAqoWatch: boolean
  spellcheckEnabled: boolean
  closeToTray: boolean
  launchOnStartup: boolean
  autoRestartOnCrash: boolean
  keyboardShortcuts: KeyboardShortcuts
  externalQemd: ExternalQemd
  theme: ThemeId
  useSystemTheme: boolean
  language: Language
  responseStyle: 'concise' | 'detailed'
  showPricing: boolean
  quickRepliesEnabled: boolean
  messageActionsAlwaysVisible: boolean
  kestroVoice: KestroVoice
  seenAnnouncementIds: string[]
  recentModels: RecentModel[]
  useLegacyAgentLoop: boolean
  /** The single hotkey of earlier versions; turned into `keyboardShortcuts` at start-up. */
  globalShortcut?: string | null
}

export type SettingKey = keyof AppSettings

export interface SettingChange<Key extends SettingKey = SettingKey> {
  key: Key
  value: AppSettings[Key]
}

export const defaultKeyboardShortcuts: Readonly<KeyboardShortcuts> = {
  focusWindow: 'CommandOrControl+Alt+G',
  quickLauncher: 'Control+Alt+I',
  screenshot: 'Control+Shift+A',
  newChat: 'CommandOrControl+T',
  newChatWindow: 'CommandOrControl+N',
  openDirectory: 'CommandOrControl+O',
  settings: 'CommandOrControl+,',
  find: 'CommandOrControl+F',
  findNext: 'CommandOrControl+G',
  findPrevious: 'CommandOrControl+Shift+G',
  alwaysOnTop: 'CommandOrControl+Shift+T',
  toggleNavigation: 'CommandOrControl+/',
}

export const defaultSettings: Readonly<AppSettings> = {
  showMenuBarIcon: true,
  showDockIcon: true,
  enableWakelock: false,
  enableNotifications: true,
  notificationSounds: true,
  enableAqoWatch: true,
  spellcheckEnabled: true,
  closeToTray: true,
  launchOnStartup: true,
  autoRestartOnCrash: true,
  keyboardShortcuts: defaultKeyboardShortcuts,
  externalQemd: { enabled: false, url: '', secret: '' },
  theme: 'light',
  useSystemTheme: true,
  language: 'system',
  responseStyle: 'concise',
  showPricing: true,
  quickRepliesEnabled: true,
  messageActionsAlwaysVisible: false,
  kestroVoice: {
    asrEnabled: true,
    asrAutoSend: false,
    asrUrl: '',
    asrToken: '',
    asrAuthUrl: '',
    asrAuthUsername: '',
    asrAuthPassword: '',
    ttsEnabled: true,
    ttsAutoSpeak: false,
    voiceCallMode: false,
    ttsBaseUrl: '',
    ttsApiPath: '/v1/tts',
    ttsClientId: '',
    ttsVoiceId: '',
    ttsSpeed: 0.82,
    ttsTrimLeadingMs: 280,
  },
  seenAnnouncementIds: [],
  recentModels: [],
  useLegacyAgentLoop: false,
}

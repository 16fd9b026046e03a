import { defineMessages } from 'react-intl'

export const modeSelectionItemMessages = defineMessages({
  autonomousDescription: {
    id: 'modeSelectionItem.autonomousDescription',
    defaultMessage: 'Full file modification capabilities, edit, create, and delete files freely.',
  },
  autonomousLabel: { id: 'modeSelectionItem.autonomousLabel', defaultMessage: 'Autonomous' },
  chatOnlyDescription: {
    id: 'modeSelectionItem.chatOnlyDescription',
    defaultMessage: 'Engage with the selected provider without using tools or extensions.',
  },
  chatOnlyLabel: { id: 'modeSelectionItem.chatOnlyLabel', defaultMessage: 'Chat only' },
  manualDescription: {
    id: 'modeSelectionItem.manualDescription',
    defaultMessage: 'All tools, extensions and file modifications will require human approval',
  },
  manualLabel: { id: 'modeSelectionItem.manualLabel', defaultMessage: 'Manual' },
  smartDescription: {
    id: 'modeSelectionItem.smartDescription',
    defaultMessage: 'Intelligently determine which actions need approval based on risk level',
  },
  smartLabel: { id: 'modeSelectionItem.smartLabel', defaultMessage: 'Smart' },
})

export const permissionModalMessages = defineMessages({
  alwaysAllow: { id: 'permissionModal.alwaysAllow', defaultMessage: 'Always allow' },
  askBefore: { id: 'permissionModal.askBefore', defaultMessage: 'Ask before' },
  cancel: { id: 'permissionModal.cancel', defaultMessage: 'Cancel' },
  close: { id: 'permissionModal.close', defaultMessage: 'Close' },
  failedToLoadTools: {
    id: 'permissionModal.failedToLoadTools',
    defaultMessage: 'Failed to load tools',
  },
  failedToLoadToolsDescription: {
    id: 'permissionModal.failedToLoadToolsDescription',
    defaultMessage:
      'Could not load tools for this extension. The extension may not be loaded in the current session.',
  },
  neverAllow: { id: 'permissionModal.neverAllow', defaultMessage: 'Never allow' },
  noActiveSession: { id: 'permissionModal.noActiveSession', defaultMessage: 'No active session' },
  noActiveSessionDescription: {
    id: 'permissionModal.noActiveSessionDescription',
    defaultMessage:
      "Start a chat session first to configure tool permissions for this extension. Tool permissions are loaded from the active session's extensions.",
  },
  noToolsAvailable: {
    id: 'permissionModal.noToolsAvailable',
    defaultMessage: 'No tools available for this extension.',
  },
  saveChanges: { id: 'permissionModal.saveChanges', defaultMessage: 'Save Changes' },
})

export const permissionRulesModalMessages = defineMessages({
  description: {
    id: 'permissionRulesModal.description',
    defaultMessage:
      'Configure tool permissions for extensions to control how they interact with your system.',
  },
  extensionRules: { id: 'permissionRulesModal.extensionRules', defaultMessage: 'Extension rules' },
  title: { id: 'permissionRulesModal.title', defaultMessage: 'Permission Rules' },
})

export const permissionSettingMessages = defineMessages({
  extensionRules: { id: 'permissionSetting.extensionRules', defaultMessage: 'Extension rules' },
  permissionRules: { id: 'permissionSetting.permissionRules', defaultMessage: 'Permission Rules' },
  permissionRulesDescription: {
    id: 'permissionSetting.permissionRulesDescription',
    defaultMessage:
      'Hidden instructions that will be passed to the provider to help direct and add context to your responses.',
  },
})

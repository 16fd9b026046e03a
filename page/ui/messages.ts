import { defineMessage, defineMessages, type MessageValue } from 'react-intl'

export const addLabel = defineMessage({ id: 'envVarsSection.add', defaultMessage: 'Add' })

export const exportToFileLabel = defineMessage({
  id: 'recipesView.exportToFile',
  defaultMessage: 'Export to File',
})

export const openInFileManager = defineMessage({
  id: 'dirSwitcher.openInFinder',
  defaultMessage: 'Open in file manager',
})

export const valueRequired = defineMessage<{ paramName: MessageValue }>({
  id: 'providerConfigurationModal.parameterRequired',
  defaultMessage: '{paramName} is required',
})

/** Asks before a secret is replaced. */
export const sharedVariables = defineMessage<{ extension: MessageValue; variables: MessageValue }>({
  id: 'extensionModal.sharedVariables',
  defaultMessage:
    '"{extension}" also uses {variables}. Save again to replace the stored value for both.',
})

export const dialogMessages = defineMessages({
  close: { id: 'dialog.close', defaultMessage: 'Close' },
})

/** Shown when a file was changed by someone else since it was opened. */
export const changedMeanwhile = defineMessage({
  id: 'dialog.changedMeanwhile',
  defaultMessage: 'The file has changed meanwhile. Save again to replace it.',
})

export const confirmationModalMessages = defineMessages({
  defaultCancel: { id: 'confirmationModal.defaultCancel', defaultMessage: 'No' },
  defaultConfirm: { id: 'confirmationModal.defaultConfirm', defaultMessage: 'Yes' },
  processing: { id: 'confirmationModal.processing', defaultMessage: 'Processing...' },
})

export const sessionActionMessages = defineMessages({
  openNewWindow: { id: 'sessions.action.openNewWindow', defaultMessage: 'Open in new window' },
})

export const unsavedChangesMessages = defineMessages({
  closeWithoutSaving: {
    id: 'extensionModal.closeWithoutSaving',
    defaultMessage: 'Close Without Saving',
  },
  leave: {
    id: 'promptsSettings.confirmUnsavedBack',
    defaultMessage: 'You have unsaved changes. Are you sure you want to go back?',
  },
  title: { id: 'extensionModal.unsavedChangesTitle', defaultMessage: 'Unsaved Changes' },
})

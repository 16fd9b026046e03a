import { defineMessage, defineMessages, type MessageValue } from 'react-intl'

export const qemhintsSectionMessages = defineMessages({
  configure: { id: 'qemhintsSection.configure', defaultMessage: 'Configure' },
  description: {
    id: 'qemhintsSection.description',
    defaultMessage: "Configure your project's .qemhints file to provide additional context to Qem",
  },
  title: { id: 'qemhintsSection.title', defaultMessage: 'Project Hints (.qemhints)' },
})

export const qemhintsModalMessages = {
  ...defineMessages({
    close: { id: 'qemhintsModal.close', defaultMessage: 'Close' },
    developer: { id: 'qemhintsModal.developer', defaultMessage: 'Developer' },
    dialogDescription: {
      id: 'qemhintsModal.dialogDescription',
      defaultMessage:
        'Provide additional context about your project to improve communication with Qem',
    },
    dialogTitle: {
      id: 'qemhintsModal.dialogTitle',
      defaultMessage: 'Configure Project Hints (.qemhints)',
    },
    failedToAccess: {
      id: 'qemhintsModal.failedToAccess',
      defaultMessage: 'Failed to access .qemhints file',
    },
    failedToSave: {
      id: 'qemhintsModal.failedToSave',
      defaultMessage: 'Failed to save .qemhints file',
    },
    helpText1: {
      id: 'qemhintsModal.helpText1',
      defaultMessage:
        '.qemhints is a text file used to provide additional context about your project and improve the communication with Qem.',
    },
    helpTextLink: { id: 'qemhintsModal.helpTextLink', defaultMessage: 'using .qemhints' },
    placeholder: { id: 'qemhintsModal.placeholder', defaultMessage: 'Enter project hints here...' },
    save: { id: 'qemhintsModal.save', defaultMessage: 'Save' },
    savedSuccessfully: {
      id: 'qemhintsModal.savedSuccessfully',
      defaultMessage: 'Saved successfully',
    },
    saving: { id: 'qemhintsModal.saving', defaultMessage: 'Saving...' },
  }),
  errorReading: defineMessage<{ error: MessageValue }>({
    id: 'qemhintsModal.errorReading',
    defaultMessage: 'Error reading .qemhints file: {error}',
  }),
  fileCreating: defineMessage<{ filePath: MessageValue }>({
    id: 'qemhintsModal.fileCreating',
    defaultMessage: 'Creating new .qemhints file at: {filePath}',
  }),
  fileFound: defineMessage<{ filePath: MessageValue }>({
    id: 'qemhintsModal.fileFound',
    defaultMessage: '.qemhints file found at: {filePath}',
  }),
  helpText2: defineMessage<{ bold: MessageValue }>({
    id: 'qemhintsModal.helpText2',
    defaultMessage:
      "Please make sure {bold} extension is enabled in the extensions page. This extension is required to use .qemhints. You'll need to restart your session for .qemhints updates to take effect.",
  }),
  helpText3: defineMessage<{ link: MessageValue }>({
    id: 'qemhintsModal.helpText3',
    defaultMessage: 'See {link} for more information.',
  }),
}

import { defineMessage, defineMessages, type MessageValue } from 'react-intl'

export const extensionModalMessages = {
  ...defineMessages({
    cancel: { id: 'extensionModal.cancel', defaultMessage: 'Cancel' },
    confirmRemoval: { id: 'extensionModal.confirmRemoval', defaultMessage: 'Confirm removal' },
    deleteDescription: {
      id: 'extensionModal.deleteDescription',
      defaultMessage: 'This will permanently remove this extension and all of its settings.',
    },
    installationNotes: {
      id: 'extensionModal.installationNotes',
      defaultMessage: 'Installation Notes',
    },
    removeExtension: { id: 'extensionModal.removeExtension', defaultMessage: 'Remove extension' },
    unsavedChangesMessage: {
      id: 'extensionModal.unsavedChangesMessage',
      defaultMessage:
        'You have unsaved changes to the extension configuration. Are you sure you want to close without saving?',
    },
  }),
  deleteExtensionTitle: defineMessage<{ name: MessageValue }>({
    id: 'extensionModal.deleteExtensionTitle',
    defaultMessage: 'Delete Extension "{name}"',
  }),
}

export const extensionInfoFieldsMessages = defineMessages({
  descriptionLabel: { id: 'extensionInfoFields.descriptionLabel', defaultMessage: 'Description' },
  descriptionPlaceholder: {
    id: 'extensionInfoFields.descriptionPlaceholder',
    defaultMessage: 'Optional description...',
  },
  extensionName: { id: 'extensionInfoFields.extensionName', defaultMessage: 'Extension Name' },
  extensionNamePlaceholder: {
    id: 'extensionInfoFields.extensionNamePlaceholder',
    defaultMessage: 'Enter extension name...',
  },
  nameRequired: { id: 'extensionInfoFields.nameRequired', defaultMessage: 'Name is required' },
  typeHttp: { id: 'extensionInfoFields.typeHttp', defaultMessage: 'HTTP' },
  typeLabel: { id: 'extensionInfoFields.typeLabel', defaultMessage: 'Type' },
  typeStandardIo: {
    id: 'extensionInfoFields.typeStandardIo',
    defaultMessage: 'Standard IO (STDIO)',
  },
  typeStdio: { id: 'extensionInfoFields.typeStdio', defaultMessage: 'STDIO' },
  typeStreamableHttp: {
    id: 'extensionInfoFields.typeStreamableHttp',
    defaultMessage: 'Streamable HTTP',
  },
})

export const extensionConfigFieldsMessages = defineMessages({
  commandLabel: { id: 'extensionConfigFields.commandLabel', defaultMessage: 'Command' },
  commandPlaceholder: {
    id: 'extensionConfigFields.commandPlaceholder',
    defaultMessage: 'e.g. npx -y @modelcontextprotocol/my-extension [filepath]',
  },
  commandRequired: {
    id: 'extensionConfigFields.commandRequired',
    defaultMessage: 'Command is required',
  },
  endpointLabel: { id: 'extensionConfigFields.endpointLabel', defaultMessage: 'Endpoint' },
  endpointPlaceholder: {
    id: 'extensionConfigFields.endpointPlaceholder',
    defaultMessage: 'Enter endpoint URL...',
  },
  endpointRequired: {
    id: 'extensionConfigFields.endpointRequired',
    defaultMessage: 'Endpoint URL is required',
  },
})

export const extensionTimeoutFieldMessages = defineMessages({
  timeoutLabel: { id: 'extensionTimeoutField.timeoutLabel', defaultMessage: 'Timeout' },
})

export const envVarsSectionMessages = defineMessages({
  bothRequired: {
    id: 'envVarsSection.bothRequired',
    defaultMessage: 'Both variable name and value must be entered',
  },
  envVarsDescription: {
    id: 'envVarsSection.envVarsDescription',
    defaultMessage:
      'Add key-value pairs for environment variables. Click the "+" button to add after filling both fields. For existing secret values, click the edit button to modify.',
  },
  environmentVariables: {
    id: 'envVarsSection.environmentVariables',
    defaultMessage: 'Environment Variables',
  },
  noSpaces: {
    id: 'envVarsSection.noSpaces',
    defaultMessage: 'Variable name cannot contain spaces',
  },
  value: { id: 'envVarsSection.value', defaultMessage: 'Value' },
  variableName: { id: 'envVarsSection.variableName', defaultMessage: 'Variable name' },
})

export const headersSectionMessages = defineMessages({
  add: { id: 'headersSection.add', defaultMessage: 'Add' },
  bothRequired: {
    id: 'headersSection.bothRequired',
    defaultMessage: 'Both header name and value must be entered',
  },
  duplicateHeader: {
    id: 'headersSection.duplicateHeader',
    defaultMessage: 'A header with this name already exists',
  },
  headerName: { id: 'headersSection.headerName', defaultMessage: 'Header name' },
  headersDescription: {
    id: 'headersSection.headersDescription',
    defaultMessage:
      'Add custom HTTP headers to include in requests to the MCP server. Click the "+" button to add after filling both fields.',
  },
  noSpaces: { id: 'headersSection.noSpaces', defaultMessage: 'Header name cannot contain spaces' },
  requestHeaders: { id: 'headersSection.requestHeaders', defaultMessage: 'Request Headers' },
  value: { id: 'headersSection.value', defaultMessage: 'Value' },
})

export const extensionEditorMessages = defineMessages({
  addCustomExtension: {
    id: 'extensionsSection.addCustomExtension',
    defaultMessage: 'Add custom extension',
  },
  addExtension: { id: 'extensionsSection.addExtension', defaultMessage: 'Add Extension' },
  saveChanges: { id: 'extensionsSection.saveChanges', defaultMessage: 'Save Changes' },
  updateExtension: { id: 'extensionsSection.updateExtension', defaultMessage: 'Update Extension' },
})

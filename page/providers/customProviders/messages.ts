/*
 * Holds the texts of the provider form and its catalogue picker as react-intl descriptors, in one
 * group for each. Components pass a descriptor to formatMessage, which looks up the translation by
 * id and falls back to the default text. Texts without placeholders are declared together through
 * defineMessages; one with a placeholder gets its own defineMessage, whose type argument names the
 * values it takes. The ids must stay unique across both groups and in step with the translations,
 * because a renamed id no longer finds its translated text.
 */
import { defineMessage, defineMessages, type MessageValue } from 'react-intl'

/**
 * Several keys, such as cancel and openaiCompatible, also exist in the form's group, but the id
 * prefix keeps them apart, so each can be translated on its own. The placeholder names are part of
 * the contract with the callers: the picker passes error and query, so an error of "timeout" reads
 * "Error: timeout", and a search for "acme" reads: No providers found for "acme". The text of
 * requiresEnvVar starts with a space and a bullet, so it reads as the continuation of a line.
 * Trimming that space would join it to the text before it.
 */
export const providerCatalogPickerMessages = {
  ...defineMessages({
    anthropicCompatible: {
      id: 'providerCatalogPicker.anthropicCompatible',
      defaultMessage: 'Anthropic Compatible',
    },
    apiFormat: { id: 'providerCatalogPicker.apiFormat', defaultMessage: 'API Format' },
    cancel: { id: 'providerCatalogPicker.cancel', defaultMessage: 'Cancel' },
    chooseProvider: {
      id: 'providerCatalogPicker.chooseProvider',
      defaultMessage: 'Choose Provider',
    },
    loadingProviders: {
      id: 'providerCatalogPicker.loadingProviders',
      defaultMessage: 'Loading providers...',
    },
    noProvidersAvailable: {
      id: 'providerCatalogPicker.noProvidersAvailable',
      defaultMessage: 'No providers available',
    },
    openaiCompatible: {
      id: 'providerCatalogPicker.openaiCompatible',
      defaultMessage: 'OpenAI Compatible',
    },
    searchProviders: {
      id: 'providerCatalogPicker.searchProviders',
      defaultMessage: 'Search providers...',
    },
    selectFormatDescription: {
      id: 'providerCatalogPicker.selectFormatDescription',
      defaultMessage:
        "Select an API format and provider. We'll auto-fill the configuration for you.",
    },
  }),
  errorPrefix: defineMessage<{ error: MessageValue }>({
    id: 'providerCatalogPicker.errorPrefix',
    defaultMessage: 'Error: {error}',
  }),
  modelsAvailable: defineMessage<{ count: MessageValue }>({
    id: 'providerCatalogPicker.modelsAvailable',
    defaultMessage: '{count} models available',
  }),
  noProvidersFound: defineMessage<{ query: MessageValue }>({
    id: 'providerCatalogPicker.noProvidersFound',
    defaultMessage: 'No providers found for "{query}"',
  }),
  requiresEnvVar: defineMessage<{ envVar: MessageValue }>({
    id: 'providerCatalogPicker.requiresEnvVar',
    defaultMessage: ' • Requires {envVar}',
  }),
}

/**
 * Shared by the form, its parts and findDraftFaults, which returns these descriptors as faults
 * instead of finished text and so needs no access to the current language. The text of submitError
 * is followed on screen by a space and the error's own message, so it has to remain a complete
 * sentence. The apostrophes in texts such as "you'd" print as they are, but in this message syntax
 * one placed directly before an opening brace starts a quoted part, and the placeholder after it
 * would not be filled in. With the name "Acme", usingTemplate gives "Using template: Acme".
 */
export const customProviderFormMessages = {
  ...defineMessages({
    add: { id: 'customProviderForm.add', defaultMessage: 'Add' },
    alwaysUseToolshim: {
      id: 'customProviderForm.alwaysUseToolshim',
      defaultMessage: 'Always use Toolshim for this provider',
    },
    anthropicCompatible: {
      id: 'customProviderForm.anthropicCompatible',
      defaultMessage: 'Anthropic Compatible',
    },
    apiBasePath: {
      id: 'customProviderForm.apiBasePath',
      defaultMessage: 'API Base Path (optional)',
    },
    apiBasePathHint: {
      id: 'customProviderForm.apiBasePathHint',
      defaultMessage:
        "Override the default API path. Leave blank to use the provider's default path.",
    },
    apiBasePathPlaceholder: {
      id: 'customProviderForm.apiBasePathPlaceholder',
      defaultMessage: 'e.g., v1/chat/completions or project_id/v1',
    },
    apiKey: { id: 'customProviderForm.apiKey', defaultMessage: 'API Key' },
    apiKeyPlaceholderExisting: {
      id: 'customProviderForm.apiKeyPlaceholderExisting',
      defaultMessage: 'Leave blank to keep existing key',
    },
    apiKeyPlaceholderNew: {
      id: 'customProviderForm.apiKeyPlaceholderNew',
      defaultMessage: 'Your API key',
    },
    apiKeyRequired: {
      id: 'customProviderForm.apiKeyRequired',
      defaultMessage: 'API key is required',
    },
    apiUrl: { id: 'customProviderForm.apiUrl', defaultMessage: 'API URL' },
    apiUrlInvalid: {
      id: 'customProviderForm.apiUrlInvalid',
      defaultMessage: 'The API URL must start with https:// or http://',
    },
    apiUrlPlaceholder: {
      id: 'customProviderForm.apiUrlPlaceholder',
      defaultMessage: 'https://api.example.com/v1',
    },
    apiUrlRequired: {
      id: 'customProviderForm.apiUrlRequired',
      defaultMessage: 'API URL is required',
    },
    attachments: { id: 'customProviderForm.attachments', defaultMessage: 'Attachments' },
    authHint: {
      id: 'customProviderForm.authHint',
      defaultMessage: "Local LLMs like Ollama typically don't require an API key.",
    },
    authentication: { id: 'customProviderForm.authentication', defaultMessage: 'Authentication' },
    availableModels: {
      id: 'customProviderForm.availableModels',
      defaultMessage: 'Available Models (comma-separated)',
    },
    back: { id: 'customProviderForm.back', defaultMessage: '← Back' },
    cancel: { id: 'customProviderForm.cancel', defaultMessage: 'Cancel' },
    cannotDeleteActive: {
      id: 'customProviderForm.cannotDeleteActive',
      defaultMessage:
        "You cannot delete this provider while it's currently in use. Please switch to a different model first.",
    },
    chooseSetup: {
      id: 'customProviderForm.chooseSetup',
      defaultMessage: "Choose how you'd like to set up your provider.",
    },
    clear: { id: 'customProviderForm.clear', defaultMessage: 'Clear' },
    configureManually: {
      id: 'customProviderForm.configureManually',
      defaultMessage: 'Configure manually',
    },
    configureManuallyDesc: {
      id: 'customProviderForm.configureManuallyDesc',
      defaultMessage: 'Enter all provider details yourself',
    },
    confirmDelete: { id: 'customProviderForm.confirmDelete', defaultMessage: 'Confirm Delete' },
    createProvider: { id: 'customProviderForm.createProvider', defaultMessage: 'Create Provider' },
    customHeaders: { id: 'customProviderForm.customHeaders', defaultMessage: 'Custom Headers' },
    customHeadersHint: {
      id: 'customProviderForm.customHeadersHint',
      defaultMessage:
        'Add custom HTTP headers to include in requests to the provider. Click the "+" button to add after filling both fields.',
    },
    deleteConfirmation: {
      id: 'customProviderForm.deleteConfirmation',
      defaultMessage:
        'Are you sure you want to delete this custom provider? This will permanently remove the provider and its stored API key. This action cannot be undone.',
    },
    deleteProvider: { id: 'customProviderForm.deleteProvider', defaultMessage: 'Delete Provider' },
    displayName: { id: 'customProviderForm.displayName', defaultMessage: 'Display Name' },
    displayNamePlaceholder: {
      id: 'customProviderForm.displayNamePlaceholder',
      defaultMessage: 'Your Provider Name',
    },
    displayNameRequired: {
      id: 'customProviderForm.displayNameRequired',
      defaultMessage: 'Display name is required',
    },
    docs: { id: 'customProviderForm.docs', defaultMessage: 'Docs' },
    headerBothRequired: {
      id: 'customProviderForm.headerBothRequired',
      defaultMessage: 'Both header name and value must be entered',
    },
    headerDuplicate: {
      id: 'customProviderForm.headerDuplicate',
      defaultMessage: 'A header with this name already exists',
    },
    headerNamePlaceholder: {
      id: 'customProviderForm.headerNamePlaceholder',
      defaultMessage: 'Header name',
    },
    headerNoSpaces: {
      id: 'customProviderForm.headerNoSpaces',
      defaultMessage: 'Header name cannot contain spaces',
    },
    modelsPlaceholder: {
      id: 'customProviderForm.modelsPlaceholder',
      defaultMessage: 'model-a, model-b, model-c',
    },
    modelsRequired: {
      id: 'customProviderForm.modelsRequired',
      defaultMessage: 'At least one model is required',
    },
    ollamaCompatible: {
      id: 'customProviderForm.ollamaCompatible',
      defaultMessage: 'Ollama Compatible',
    },
    openaiCompatible: {
      id: 'customProviderForm.openaiCompatible',
      defaultMessage: 'OpenAI Compatible',
    },
    providerType: { id: 'customProviderForm.providerType', defaultMessage: 'Provider Type' },
    reasoning: { id: 'customProviderForm.reasoning', defaultMessage: 'Reasoning' },
    requiresApiKey: {
      id: 'customProviderForm.requiresApiKey',
      defaultMessage: 'This provider requires an API key',
    },
    respectSystemProxy: {
      id: 'customProviderForm.respectSystemProxy',
      defaultMessage: 'Use system proxy for this provider',
    },
    respectSystemProxyHint: {
      id: 'customProviderForm.respectSystemProxyHint',
      defaultMessage:
        'Turn off to always connect directly. Useful when the endpoint is reachable without a VPN, or when a stopped VPN leaves a stale system proxy behind.',
    },
    startFromTemplate: {
      id: 'customProviderForm.startFromTemplate',
      defaultMessage: 'Start from a provider template',
    },
    startFromTemplateDesc: {
      id: 'customProviderForm.startFromTemplateDesc',
      defaultMessage: "Pick a known provider and we'll auto-fill the configuration",
    },
    submitError: {
      id: 'customProviderForm.submitError',
      defaultMessage: 'Failed to save provider. Please check your configuration and try again.',
    },
    supportsStreaming: {
      id: 'customProviderForm.supportsStreaming',
      defaultMessage: 'Provider supports streaming responses',
    },
    toolCalling: { id: 'customProviderForm.toolCalling', defaultMessage: 'Tool calling' },
    updateProvider: { id: 'customProviderForm.updateProvider', defaultMessage: 'Update Provider' },
    valuePlaceholder: { id: 'customProviderForm.valuePlaceholder', defaultMessage: 'Value' },
  }),
  usingTemplate: defineMessage<{ name: MessageValue }>({
    id: 'customProviderForm.usingTemplate',
    defaultMessage: 'Using template: {name}',
  }),
}

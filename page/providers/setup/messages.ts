/*
 * Holds the English texts of the setup form, the logo and the storage notice, in one object for
 * each of them. The components pass an entry to `formatMessage`, which looks for a translation by
 * `id` and falls back to `defaultMessage`. An `id` must therefore stay unique and match the one in
 * the translations.
 */
import { defineMessage, defineMessages, type MessageValue } from 'react-intl'

/**
 * The two texts with a `{count}` are defined one by one, so that each can declare the value it
 * needs; the spread puts the others beside them in the same object.
 */
export const defaultProviderSetupFormMessages = {
  ...defineMessages({
    apiHostLabel: { id: 'defaultProviderSetupForm.apiHostLabel', defaultMessage: 'API Host' },
    apiHostPlaceholder: {
      id: 'defaultProviderSetupForm.apiHostPlaceholder',
      defaultMessage: 'https://api.example.com',
    },
    apiKeyLabel: { id: 'defaultProviderSetupForm.apiKeyLabel', defaultMessage: 'API Key' },
    apiKeyPlaceholder: {
      id: 'defaultProviderSetupForm.apiKeyPlaceholder',
      defaultMessage: 'Your API key',
    },
    loadingConfig: {
      id: 'defaultProviderSetupForm.loadingConfig',
      defaultMessage: 'Loading configuration values...',
    },
    modelsLabel: { id: 'defaultProviderSetupForm.modelsLabel', defaultMessage: 'Models' },
    modelsPlaceholder: {
      id: 'defaultProviderSetupForm.modelsPlaceholder',
      defaultMessage: 'model-a, model-b',
    },
    noConfigParameters: {
      id: 'defaultProviderSetupForm.noConfigParameters',
      defaultMessage: 'No configuration parameters for this provider.',
    },
  }),
  hideOptions: defineMessage<{ count: MessageValue }>({
    id: 'defaultProviderSetupForm.hideOptions',
    defaultMessage: 'Hide {count} options',
  }),
  showOptions: defineMessage<{ count: MessageValue }>({
    id: 'defaultProviderSetupForm.showOptions',
    defaultMessage: 'Show {count} options',
  }),
}

export const providerLogoMessages = {
  alt: defineMessage<{ providerName: MessageValue }>({
    id: 'providerLogo.alt',
    defaultMessage: '{providerName} logo',
  }),
}

export const secureStorageNoticeMessages = defineMessages({
  defaultMessage: {
    id: 'secureStorageNotice.defaultMessage',
    defaultMessage: 'Keys are stored securely in the keychain',
  },
})

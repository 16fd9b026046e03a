/*
 * Holds the texts of the provider pages as react-intl descriptors, grouped by the part of the
 * interface that shows them. Components import a group, often under the name messages, and pass
 * its entries to formatMessage. Texts without placeholders are declared together through
 * defineMessages; those with placeholders use defineMessage, whose type argument names the values.
 * Each id is the group's prefix followed by the entry's key.
 */
import { defineMessage, defineMessages, type MessageValue } from 'react-intl'

/**
 * Ids are what translations are looked up by. Renaming one cuts it off from its translations, and
 * react-intl then falls back to defaultMessage, so key and id should change together with the
 * translation files.
 */
export const providerSettingsMessages = defineMessages({
  configurationSettings: {
    id: 'providerSettings.configurationSettings',
    defaultMessage: 'Provider Configuration Settings',
  },
  loadingProviders: {
    id: 'providerSettings.loadingProviders',
    defaultMessage: 'Loading providers...',
  },
})

/**
 * The spread puts plain and parameterised texts into one flat object, so callers needn't know how
 * an entry was declared. The name in braces in noMatch must equal the one in its type argument:
 * with the query "abc" the text reads: No providers match "abc".
 */
export const providerGridMessages = {
  ...defineMessages({
    addProvider: { id: 'providerGrid.addProvider', defaultMessage: 'Add Provider' },
    addProviderTitle: { id: 'providerGrid.addProviderTitle', defaultMessage: 'Add  Provider' },
    chooseModel: { id: 'providerGrid.chooseModel', defaultMessage: 'Choose Model' },
    configureProvider: {
      id: 'providerGrid.configureProvider',
      defaultMessage: 'Configure  Provider',
    },
    editProvider: { id: 'providerGrid.editProvider', defaultMessage: 'Edit  Provider' },
    fromTemplateOrManual: {
      id: 'providerGrid.fromTemplateOrManual',
      defaultMessage: 'From template or manual setup',
    },
    searchPlaceholder: {
      id: 'providerGrid.searchPlaceholder',
      defaultMessage: 'Search providers...',
    },
  }),
  noMatch: defineMessage<{ query: MessageValue }>({
    id: 'providerGrid.noMatch',
    defaultMessage: 'No providers match "{query}"',
  }),
}

/**
 * The replacement is inserted as it is given, so it should be a readable name: "Example" gives
 * "Deprecated — use Example instead."
 */
export const providerCardMessages = {
  ...defineMessages({
    unknownProvider: { id: 'providerCard.unknownProvider', defaultMessage: 'Unknown Provider' },
  }),
  deprecatedReplacement: defineMessage<{ replacement: MessageValue }>({
    id: 'providerCard.deprecatedReplacement',
    defaultMessage: 'Deprecated — use {replacement} instead.',
  }),
}

/**
 * The prefix is stringUtils, not the name of a provider component. The sentence is completed by
 * name, so "Example" gives "Example provider is configured".
 */
export const stringUtilsMessages = {
  configuredProvider: defineMessage<{ name: MessageValue }>({
    id: 'stringUtils.configuredProvider',
    defaultMessage: '{name} provider is configured',
  }),
}

/**
 * A short label without a name. The texts of the next group do name the provider, which tells
 * apart buttons that would otherwise read the same.
 */
export const cardButtonsMessages = defineMessages({
  configure: { id: 'cardButtons.configure', defaultMessage: 'Configure' },
})

/**
 * Both texts need name. Left out, react-intl can't format the message: it reports an error and
 * returns the text with its braces.
 */
export const defaultCardButtonsMessages = {
  configureSettings: defineMessage<{ name: MessageValue }>({
    id: 'defaultCardButtons.configureSettings',
    defaultMessage: 'Configure {name} settings',
  }),
  editSettings: defineMessage<{ name: MessageValue }>({
    id: 'defaultCardButtons.editSettings',
    defaultMessage: 'Edit {name} settings',
  }),
}

/**
 * Shared by the header, the forms, the error view and the removal question, and errorTitle also
 * heads the toast of useFailureToast. SignInSetup passes the whole group on to SignInArea, so an
 * entry that no component here names, such as signingIn or the device code texts, may still be
 * read there. Check that before removing one.
 */
export const providerConfigurationModalMessages = {
  ...defineMessages({
    addApiKeyDescription: {
      id: 'providerConfigurationModal.addApiKeyDescription',
      defaultMessage: 'Add your API key(s) for this provider to integrate into qem',
    },
    browserWindowHint: {
      id: 'providerConfigurationModal.browserWindowHint',
      defaultMessage: 'A browser window will open for you to complete the login.',
    },
    cancel: { id: 'providerConfigurationModal.cancel', defaultMessage: 'Cancel' },
    cannotDeleteActive: {
      id: 'providerConfigurationModal.cannotDeleteActive',
      defaultMessage:
        "You cannot delete this provider while it's currently in use. Please switch to a different model first.",
    },
    checkConfigAgain: {
      id: 'providerConfigurationModal.checkConfigAgain',
      defaultMessage: 'Check your configuration again to use this provider.',
    },
    chooseModel: { id: 'providerConfigurationModal.chooseModel', defaultMessage: 'Choose model' },
    close: { id: 'providerConfigurationModal.close', defaultMessage: 'Close' },
    deleteConfirmation: {
      id: 'providerConfigurationModal.deleteConfirmation',
      defaultMessage: 'This will permanently delete the current provider configuration.',
    },
    deviceCodeAndEnter: {
      id: 'providerConfigurationModal.deviceCodeAndEnter',
      defaultMessage: 'and enter:',
    },
    deviceCodeCopy: { id: 'providerConfigurationModal.deviceCodeCopy', defaultMessage: 'Copy' },
    deviceCodeFlowHint: {
      id: 'providerConfigurationModal.deviceCodeFlowHint',
      defaultMessage:
        'A browser window will open. The verification code will appear here so you can enter it to complete sign-in.',
    },
    deviceCodeVisit: { id: 'providerConfigurationModal.deviceCodeVisit', defaultMessage: 'Visit' },
    errorCheckingConfig: {
      id: 'providerConfigurationModal.errorCheckingConfig',
      defaultMessage: 'There was an error checking this provider configuration.',
    },
    errorTitle: { id: 'providerConfigurationModal.errorTitle', defaultMessage: 'Error' },
    externalSetupIntro: {
      id: 'providerConfigurationModal.externalSetupIntro',
      defaultMessage: 'This provider is configured outside of qem. Follow these steps:',
    },
    goBack: { id: 'providerConfigurationModal.goBack', defaultMessage: 'Go Back' },
    removeConfiguration: {
      id: 'providerConfigurationModal.removeConfiguration',
      defaultMessage: 'Remove Configuration',
    },
    signingIn: { id: 'providerConfigurationModal.signingIn', defaultMessage: 'Signing in...' },
  }),
  configureHeader: defineMessage<{ providerName: MessageValue }>({
    id: 'providerConfigurationModal.configureHeader',
    defaultMessage: 'Configure {providerName}',
  }),
  deleteConfigHeader: defineMessage<{ providerName: MessageValue }>({
    id: 'providerConfigurationModal.deleteConfigHeader',
    defaultMessage: 'Delete configuration for {providerName}',
  }),
  oauthLoginFailed: defineMessage<{ error: MessageValue }>({
    id: 'providerConfigurationModal.oauthLoginFailed',
    defaultMessage: 'OAuth login failed: {error}',
  }),
  oauthSignInDescription: defineMessage<{ providerName: MessageValue }>({
    id: 'providerConfigurationModal.oauthSignInDescription',
    defaultMessage: 'Sign in with your {providerName} account to use this provider',
  }),
  signInWith: defineMessage<{ providerName: MessageValue }>({
    id: 'providerConfigurationModal.signInWith',
    defaultMessage: 'Sign in with {providerName}',
  }),
}

/**
 * Some keys, such as cancel and cannotDeleteActive, also exist in the group above, but their
 * prefixes keep the ids distinct. RemovalQuestion uses both groups at once: the one above for its
 * heading and description, this one for the message and labels at its buttons. That is why it
 * imports them under different names, and why the two warnings about an active provider differ in
 * wording.
 */
export const providerSetupActionsMessages = {
  ...defineMessages({
    cancel: { id: 'providerSetupActions.cancel', defaultMessage: 'Cancel' },
    confirmDelete: { id: 'providerSetupActions.confirmDelete', defaultMessage: 'Confirm Delete' },
    deleteProvider: {
      id: 'providerSetupActions.deleteProvider',
      defaultMessage: 'Delete Provider',
    },
    enableProvider: {
      id: 'providerSetupActions.enableProvider',
      defaultMessage: 'Enable Provider',
    },
    ok: { id: 'providerSetupActions.ok', defaultMessage: 'Ok' },
    submit: { id: 'providerSetupActions.submit', defaultMessage: 'Submit' },
  }),
  cannotDeleteActive: defineMessage<{ providerName: MessageValue }>({
    id: 'providerSetupActions.cannotDeleteActive',
    defaultMessage:
      "You cannot delete {providerName} while it's currently in use. Please switch to a different model before deleting this provider.",
  }),
  confirmDeleteMessage: defineMessage<{ providerName: MessageValue }>({
    id: 'providerSetupActions.confirmDeleteMessage',
    defaultMessage:
      'Are you sure you want to delete the configuration parameters for {providerName}? This action cannot be undone.',
  }),
}

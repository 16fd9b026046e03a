/*
 * Holds the texts of the onboarding screens, in one group for each area of the interface. The
 * components pass these descriptors to `formatMessage`, which looks up a translation by `id` and
 * falls back to `defaultMessage`. An id that changes therefore loses its translations. The tests
 * find elements by the English texts, so a new wording has to be carried over there.
 */
import { defineMessage, defineMessages, type MessageValue } from 'react-intl'

/**
 * Shared by two screens: BackendErrorScreen takes the errors and the buttons, WelcomeScreen the
 * two welcome texts. The error descriptions are fallbacks that give way to a message from the
 * external backend. `switchToLocal` serves twice, as the button's label and as the title of the
 * toast when switching fails.
 */
export const onboardingGuardMessages = defineMessages({
  checkProviderErrorDescription: {
    id: 'onboardingGuard.checkProviderErrorDescription',
    defaultMessage: 'The server may be starting up or temporarily unavailable.',
  },
  checkProviderErrorTitle: {
    id: 'onboardingGuard.checkProviderErrorTitle',
    defaultMessage: 'Unable to connect to Qem server',
  },
  externalBackendErrorDescription: {
    id: 'onboardingGuard.externalBackendErrorDescription',
    defaultMessage:
      'The HOX site rejected this connection. Sign in to HOX again, or switch back to the local backend.',
  },
  externalBackendErrorTitle: {
    id: 'onboardingGuard.externalBackendErrorTitle',
    defaultMessage: 'Unable to connect to the HOX backend',
  },
  reconnectHox: { id: 'onboardingGuard.reconnectHox', defaultMessage: 'Sign in to HOX again' },
  retry: { id: 'onboardingGuard.retry', defaultMessage: 'Retry' },
  switchToLocal: {
    id: 'onboardingGuard.switchToLocal',
    defaultMessage: 'Switch back to local backend and restart',
  },
  tokenExpiredTitle: {
    id: 'onboardingGuard.tokenExpiredTitle',
    defaultMessage: 'HOX access token expired',
  },
  welcomeDescription: {
    id: 'onboardingGuard.welcomeDescription',
    defaultMessage: 'Your local AI agent. Connect an AI model provider to get started.',
  },
  welcomeTitle: { id: 'onboardingGuard.welcomeTitle', defaultMessage: 'Welcome to qem' },
})

/**
 * Plain texts are defined together, those with a placeholder one by one, because their type
 * argument names the values they take. The name in braces has to match that type and the key
 * passed to `formatMessage`: `{ provider: 'Copilot' }` turns the title into "New here? Start with
 * Copilot".
 */
export const providerSelectorMessages = {
  ...defineMessages({
    connectProvider: {
      id: 'providerSelector.connectProvider',
      defaultMessage: 'Connect to a Provider',
    },
    connectProviderDescription: {
      id: 'providerSelector.connectProviderDescription',
      defaultMessage: 'Connect OpenAI, Anthropic, Google, etc',
    },
    selectProvider: { id: 'providerSelector.selectProvider', defaultMessage: 'Select a provider' },
    addCustomProvider: {
      id: 'providerSelector.addCustomProvider',
      defaultMessage: 'Add a custom provider',
    },
    addCustomProviderTitle: {
      id: 'providerSelector.addCustomProviderTitle',
      defaultMessage: 'Add Custom Provider',
    },
    recommendedBadge: { id: 'providerSelector.recommendedBadge', defaultMessage: 'Recommended' },
    recommendedLink: {
      id: 'providerSelector.recommendedLink',
      defaultMessage: "Register on the provider's platform site and create an API key",
    },
  }),
  recommendedTitle: defineMessage<{ provider: MessageValue }>({
    id: 'providerSelector.recommendedTitle',
    defaultMessage: 'New here? Start with {provider}',
  }),
  recommendedDescription: defineMessage<{ model: MessageValue }>({
    id: 'providerSelector.recommendedDescription',
    defaultMessage:
      'Pay as you go, paste one API key and you are ready. The model is pre-filled with {model}, no extra setup.',
  }),
  recommendedSelectedHint: defineMessage<{ model: MessageValue }>({
    id: 'providerSelector.recommendedSelectedHint',
    defaultMessage: 'Model is pre-filled with {model}. You only need the API key below.',
  }),
}

/**
 * The heading is either `localModelReady`, for the provider name 'local', or `connectedTo`, where
 * the name 'Copilot' gives "Connected to Copilot". The latter stands apart from the plain texts
 * because it takes a value.
 */
export const onboardingSuccessMessages = {
  ...defineMessages({
    allSet: {
      id: 'onboardingSuccess.allSet',
      defaultMessage: "You're all set to start using qem.",
    },
    getStarted: { id: 'onboardingSuccess.getStarted', defaultMessage: 'Get Started' },
    learnMore: { id: 'onboardingSuccess.learnMore', defaultMessage: 'Learn more' },
    localModelReady: {
      id: 'onboardingSuccess.localModelReady',
      defaultMessage: 'Local model ready',
    },
    privacyDescription: {
      id: 'onboardingSuccess.privacyDescription',
      defaultMessage:
        'Anonymous usage data helps improve qem. We never collect your conversations, code, or personal data.',
    },
    privacyTitle: { id: 'onboardingSuccess.privacyTitle', defaultMessage: 'Privacy' },
    shareUsageData: {
      id: 'onboardingSuccess.shareUsageData',
      defaultMessage: 'Share anonymous usage data',
    },
  }),
  connectedTo: defineMessage<{ providerName: MessageValue }>({
    id: 'onboardingSuccess.connectedTo',
    defaultMessage: 'Connected to {providerName}',
  }),
}

/**
 * Used by ProviderApiKeyForm and, for the label of the ACP panel's button, by ProviderSetupCard.
 * The apostrophe in "Don't" needs no escape, since in ICU messages a single one is literal before
 * a letter; right before a curly brace it would start quoted text.
 */
export const providerConfigFormMessages = defineMessages({
  noApiKey: { id: 'providerConfigForm.noApiKey', defaultMessage: "Don't have an API key?" },
  configuring: { id: 'providerConfigForm.configuring', defaultMessage: 'Configuring...' },
  continue: { id: 'providerConfigForm.continue', defaultMessage: 'Continue' },
})

/*
 * Holds the texts of the sign-in area and the adapter panel. The type SignInMessages is derived
 * from the keys of the default set, so a key added to signInMessages must also be supplied by
 * every screen that passes its own set.
 */
import {
  defineMessage,
  defineMessages,
  type MessageValue,
  type TypedMessageDescriptor,
} from 'react-intl'

/**
 * signInWith is defined apart from the rest because its text takes a value, which the type
 * argument declares. With the display name COPILOT it reads "Sign in with COPILOT".
 */
export const signInMessages = {
  ...defineMessages({
    signingIn: { id: 'providerConfigForm.signingIn', defaultMessage: 'Signing in...' },
    browserWindowOpen: {
      id: 'providerConfigForm.browserWindowOpen',
      defaultMessage: 'A browser window will open for you to complete the login.',
    },
    deviceCodeFlowHint: {
      id: 'providerConfigForm.deviceCodeFlowHint',
      defaultMessage:
        'A browser window will open. The verification code will appear here so you can enter it to complete sign-in.',
    },
    deviceCodeVisit: { id: 'providerConfigForm.deviceCodeVisit', defaultMessage: 'Visit' },
    deviceCodeAndEnter: {
      id: 'providerConfigForm.deviceCodeAndEnter',
      defaultMessage: 'and enter:',
    },
    deviceCodeCopy: { id: 'providerConfigForm.deviceCodeCopy', defaultMessage: 'Copy' },
  }),
  signInWith: defineMessage<{ providerName: MessageValue }>({
    id: 'providerConfigForm.signInWith',
    defaultMessage: 'Sign in with {providerName}',
  }),
}

/** Type of the texts, so that another screen can pass its own message ids. */
export type SignInMessages = Record<
  Exclude<keyof typeof signInMessages, 'signInWith'>,
  TypedMessageDescriptor
> & { signInWith: TypedMessageDescriptor<{ providerName: MessageValue }> }

/**
 * The panel shows authenticationHelp below any readiness error. connectionNotChecked is for an
 * available adapter whose check has ended without a verdict, for example because it threw an
 * error.
 */
export const acpReadinessPanelMessages = defineMessages({
  adapterFound: { id: 'acpReadinessPanel.adapterFound', defaultMessage: 'ACP adapter found' },
  adapterNotFound: {
    id: 'acpReadinessPanel.adapterNotFound',
    defaultMessage: 'ACP adapter not found',
  },
  authenticationHelp: {
    id: 'acpReadinessPanel.authenticationHelp',
    defaultMessage: 'Sign in through the provider CLI, then check again.',
  },
  checkAgain: { id: 'acpReadinessPanel.checkAgain', defaultMessage: 'Check again' },
  checking: { id: 'acpReadinessPanel.checking', defaultMessage: 'Checking...' },
  connected: { id: 'acpReadinessPanel.connected', defaultMessage: 'Connected successfully' },
  connectionNotChecked: {
    id: 'acpReadinessPanel.connectionNotChecked',
    defaultMessage: 'Check your account connection before continuing.',
  },
})

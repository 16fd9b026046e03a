/*
 * Holds the texts of the AQO account page as message descriptors, which components hand to
 * `formatMessage`. Fixed texts sit together in one `defineMessages` call, while the four with a
 * placeholder are defined singly, so that the type of their values can be stated. Both kinds end
 * up in one object, so callers need not know the difference. Nothing is translated here: the
 * language is chosen when a component formats the message.
 */
import { defineMessage, defineMessages, type MessageValue } from 'react-intl'

/**
 * An id is `aqoAccount.` followed by the key. Translations are looked up by id, so renaming one
 * cuts it off from its translations, and the English default appears instead. The name in braces
 * must match both the declared type and the value passed by the caller: `resendIn` with `seconds`
 * 60 reads `Resend in 60s`. Some defaults, such as `sendCode`, `phoneLabel` and `errPhone`, are
 * also compared word for word in the tests, which find the form's controls by them, so a new
 * wording has to be repeated there.
 */
export const aqoAccountMessages = {
  ...defineMessages({
    accountLabel: { id: 'aqoAccount.accountLabel', defaultMessage: 'Account' },
    codeDevHint: {
      id: 'aqoAccount.codeDevHint',
      defaultMessage: "Dev mode: use the server's fixed code",
    },
    codeSent: { id: 'aqoAccount.codeSent', defaultMessage: 'Verification code sent' },
    description: {
      id: 'aqoAccount.description',
      defaultMessage: 'Sign in to the Kestro AQO platform — skill market, notifications and more',
    },
    errCli: {
      id: 'aqoAccount.errCli',
      defaultMessage: 'The qem CLI is unavailable on this machine',
    },
    errGeneric: { id: 'aqoAccount.errGeneric', defaultMessage: 'Login failed' },
    errInvalid: { id: 'aqoAccount.errInvalid', defaultMessage: 'Incorrect account or password' },
    errPhone: {
      id: 'aqoAccount.errPhone',
      defaultMessage: 'Enter a valid mainland China mobile number',
    },
    errRate: {
      id: 'aqoAccount.errRate',
      defaultMessage: 'Too many requests — please try again later',
    },
    errServer: { id: 'aqoAccount.errServer', defaultMessage: 'Invalid server URL' },
    errWrite: {
      id: 'aqoAccount.errWrite',
      defaultMessage: 'Could not save credentials to the secure store',
    },
    levelLabel: { id: 'aqoAccount.levelLabel', defaultMessage: 'Level' },
    locationHint: {
      id: 'aqoAccount.locationHint',
      defaultMessage:
        'While signed in, each heartbeat reads one coarse location fix to place you down to the district. Nothing is read when signed out. If your location never shows up, allow Qem in system settings.',
    },
    locationOpen: { id: 'aqoAccount.locationOpen', defaultMessage: 'Open system settings' },
    locationTitle: {
      id: 'aqoAccount.locationTitle',
      defaultMessage: 'Location (for office placement)',
    },
    loggingOut: { id: 'aqoAccount.loggingOut', defaultMessage: 'Logging out…' },
    loginMethodLabel: { id: 'aqoAccount.loginMethodLabel', defaultMessage: 'Signed in with' },
    loginTitle: { id: 'aqoAccount.loginTitle', defaultMessage: 'Connect AQO' },
    logout: { id: 'aqoAccount.logout', defaultMessage: 'Log out' },
    logoutDone: { id: 'aqoAccount.logoutDone', defaultMessage: 'Logged out of AQO' },
    migrateBody: {
      id: 'aqoAccount.migrateBody',
      defaultMessage:
        'An aqo-mcp extension on this machine stores its token in plain text inside config.yaml. Move it into the secure credential store?',
    },
    migrateButton: { id: 'aqoAccount.migrateButton', defaultMessage: 'Move to secure storage' },
    migrateDone: {
      id: 'aqoAccount.migrateDone',
      defaultMessage: 'Token moved to the secure store',
    },
    migrateTitle: { id: 'aqoAccount.migrateTitle', defaultMessage: 'Plaintext AQO token detected' },
    migrating: { id: 'aqoAccount.migrating', defaultMessage: 'Moving…' },
    modePass: { id: 'aqoAccount.modePass', defaultMessage: 'Password' },
    modeSms: { id: 'aqoAccount.modeSms', defaultMessage: 'SMS code' },
    modeWx: { id: 'aqoAccount.modeWx', defaultMessage: 'WeChat scan' },
    needRelogin: {
      id: 'aqoAccount.needRelogin',
      defaultMessage: 'Your session has expired — please log in again.',
    },
    passwordLabel: { id: 'aqoAccount.passwordLabel', defaultMessage: 'Password' },
    phoneLabel: { id: 'aqoAccount.phoneLabel', defaultMessage: 'Phone number' },
    ratingLabel: { id: 'aqoAccount.ratingLabel', defaultMessage: 'Rating' },
    registerLink: {
      id: 'aqoAccount.registerLink',
      defaultMessage: 'No account yet? Register now ↗',
    },
    restrictedPending: {
      id: 'aqoAccount.restrictedPending',
      defaultMessage:
        'Your registration is under review. You can browse the manuals, but most workbench pages stay locked until the review passes.',
    },
    roleLabel: { id: 'aqoAccount.roleLabel', defaultMessage: 'Role' },
    sendCode: { id: 'aqoAccount.sendCode', defaultMessage: 'Send code' },
    serverLabel: { id: 'aqoAccount.serverLabel', defaultMessage: 'Server' },
    smsCodeLabel: { id: 'aqoAccount.smsCodeLabel', defaultMessage: 'SMS code' },
    statusActive: { id: 'aqoAccount.statusActive', defaultMessage: 'Active' },
    statusPending: { id: 'aqoAccount.statusPending', defaultMessage: 'Under review' },
    statusRejected: { id: 'aqoAccount.statusRejected', defaultMessage: 'Not approved' },
    submit: { id: 'aqoAccount.submit', defaultMessage: 'Log in' },
    submitting: { id: 'aqoAccount.submitting', defaultMessage: 'Logging in…' },
    title: { id: 'aqoAccount.title', defaultMessage: 'AQO Account' },
    watchDesc: {
      id: 'aqoAccount.watchDesc',
      defaultMessage:
        'qem opens a watch session in the sidebar and pulls the one thing that matters at your current AQO stage to the front — what to review, what to deliver, what unlocks your next level. Turn it off and it stays quiet.',
    },
    watchOff: { id: 'aqoAccount.watchOff', defaultMessage: 'Off · nothing is pushed to you' },
    watchOn: {
      id: 'aqoAccount.watchOn',
      defaultMessage: 'On · follows your AQO stage automatically',
    },
    watchTitle: { id: 'aqoAccount.watchTitle', defaultMessage: 'Stage watch (preview)' },
    wechatQrAlt: { id: 'aqoAccount.wechatQrAlt', defaultMessage: 'WeChat sign-in QR code' },
    wxExpired: {
      id: 'aqoAccount.wxExpired',
      defaultMessage: 'The QR code expired — refresh to try again',
    },
    wxFailed: { id: 'aqoAccount.wxFailed', defaultMessage: 'Could not create the QR code' },
    wxHint: {
      id: 'aqoAccount.wxHint',
      defaultMessage: 'Scan with WeChat. An account already linked to AQO signs in instantly.',
    },
    wxLoading: { id: 'aqoAccount.wxLoading', defaultMessage: 'Preparing QR code…' },
    wxNeedBind: {
      id: 'aqoAccount.wxNeedBind',
      defaultMessage:
        'This WeChat is not linked to an AQO account yet — sign in with password or SMS code, then bind it on the web profile page.',
    },
    wxRefresh: { id: 'aqoAccount.wxRefresh', defaultMessage: 'Refresh QR code' },
  }),
  expiresAt: defineMessage<{ date: MessageValue }>({
    id: 'aqoAccount.expiresAt',
    defaultMessage: 'Token expires {date}',
  }),
  resendIn: defineMessage<{ seconds: MessageValue }>({
    id: 'aqoAccount.resendIn',
    defaultMessage: 'Resend in {seconds}s',
  }),
  restrictedRejected: defineMessage<{ reason: MessageValue }>({
    id: 'aqoAccount.restrictedRejected',
    defaultMessage:
      'Your registration was not approved. Reason: {reason} — you can update your profile and resubmit on the AQO site.',
  }),
  watchSaveFailed: defineMessage<{ error: MessageValue }>({
    id: 'aqoAccount.watchSaveFailed',
    defaultMessage: 'Could not save the stage watch setting: {error}',
  }),
}

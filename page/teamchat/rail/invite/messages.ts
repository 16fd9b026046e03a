/*
 * Holds the texts of the invitation dialog and of the errors that `useInvitation` reports. Several
 * of them are fallbacks: `inviteCaptchaNeeded`, `inviteSendFailed` and `inviteCodeWrong` appear
 * only when the platform's answer brings no message of its own. The dialog's tests look for the
 * English defaults, so a change of wording has to be made there too.
 */
import { defineMessage, defineMessages, type MessageValue } from 'react-intl'

/**
 * The line above the code field is joined from two entries: `inviteSentTo`, then `inviteExpiry` or
 * `inviteDevCode`. That is why these two start with punctuation: "Sent to 13800000001 (Ada)" plus
 * ", valid for 5 minutes". `inviteCaptchaNeeded` answers a demand from the platform, while
 * `inviteCaptchaRequired` answers a press on send with the field left empty. `inviteSentTo` stands
 * apart because it takes values, which its type names.
 */
export const colabInviteMessages = {
  ...defineMessages({
    captchaAlt: { id: 'colab.captchaAlt', defaultMessage: 'Captcha' },
    captchaGet: { id: 'colab.captchaGet', defaultMessage: 'Get captcha' },
    captchaPlaceholder: { id: 'colab.captchaPlaceholder', defaultMessage: 'Captcha' },
    captchaRefreshTip: {
      id: 'colab.captchaRefreshTip',
      defaultMessage: 'Hard to read? Click to refresh',
    },
    inviteCaptchaFailed: {
      id: 'colab.inviteCaptchaFailed',
      defaultMessage: 'Could not load the captcha, try again',
    },
    inviteCaptchaNeeded: { id: 'colab.inviteCaptchaNeeded', defaultMessage: 'Captcha required' },
    inviteCaptchaRequired: {
      id: 'colab.inviteCaptchaRequired',
      defaultMessage: 'Enter the captcha',
    },
    inviteCodeInvalid: { id: 'colab.inviteCodeInvalid', defaultMessage: 'Enter the 6-digit code' },
    inviteCodePlaceholder: { id: 'colab.inviteCodePlaceholder', defaultMessage: '6-digit code' },
    inviteCodeWrong: { id: 'colab.inviteCodeWrong', defaultMessage: 'Incorrect code' },
    inviteConfirm: { id: 'colab.inviteConfirm', defaultMessage: 'Confirm' },
    inviteDevCode: {
      id: 'colab.inviteDevCode',
      defaultMessage: " · dev mode: the server's fixed code applies",
    },
    inviteExpiry: { id: 'colab.inviteExpiry', defaultMessage: ', valid for 5 minutes' },
    inviteHint: {
      id: 'colab.inviteHint',
      defaultMessage:
        'The code is sent to the invitee phone — ask them to read it back to you. They must already have an AQO account.',
    },
    inviteNotRegistered: {
      id: 'colab.inviteNotRegistered',
      defaultMessage: 'This phone number has no AQO account yet.',
    },
    invitePhoneInvalid: {
      id: 'colab.invitePhoneInvalid',
      defaultMessage: 'Enter the 11-digit phone number of the invitee',
    },
    invitePhonePlaceholder: {
      id: 'colab.invitePhonePlaceholder',
      defaultMessage: 'Invitee phone number',
    },
    inviteRegister: { id: 'colab.inviteRegister', defaultMessage: 'Invite them to sign up ›' },
    inviteResend: { id: 'colab.inviteResend', defaultMessage: 'Resend code' },
    inviteSend: { id: 'colab.inviteSend', defaultMessage: 'Send code' },
    inviteSendFailed: { id: 'colab.inviteSendFailed', defaultMessage: 'Send failed' },
    inviteTitle: { id: 'colab.inviteTitle', defaultMessage: 'Invite to the project group' },
    working: { id: 'colab.working', defaultMessage: 'Working…' },
  }),
  inviteSentTo: defineMessage<{ phone: MessageValue; name: MessageValue }>({
    id: 'colab.inviteSentTo',
    defaultMessage: 'Sent to {phone} ({name})',
  }),
}

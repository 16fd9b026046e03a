import { defineMessage, defineMessages, type MessageTag, type MessageValue } from 'react-intl'

export const userMessageMessages = {
  ...defineMessages({
    cancel: { id: 'userMessage.cancel', defaultMessage: 'Cancel' },
    cancelAriaLabel: { id: 'userMessage.cancelAriaLabel', defaultMessage: 'Cancel editing' },
    editAriaLabel: { id: 'userMessage.editAriaLabel', defaultMessage: 'Edit message content' },
    editButton: { id: 'userMessage.editButton', defaultMessage: 'Edit' },
    editImagesHeading: { id: 'userMessage.editImagesHeading', defaultMessage: 'Attached images:' },
    editInPlace: { id: 'userMessage.editInPlace', defaultMessage: 'Edit in Place' },
    editInPlaceAriaLabel: {
      id: 'userMessage.editInPlaceAriaLabel',
      defaultMessage: 'Edit message in place',
    },
    editInPlaceTitle: {
      id: 'userMessage.editInPlaceTitle',
      defaultMessage: 'Update the message in this session',
    },
    editMessageTitle: { id: 'userMessage.editMessageTitle', defaultMessage: 'Edit message' },
    editPlaceholder: { id: 'userMessage.editPlaceholder', defaultMessage: 'Edit your message...' },
    emptyError: { id: 'userMessage.emptyError', defaultMessage: 'Message cannot be empty' },
    forkSession: { id: 'userMessage.forkSession', defaultMessage: 'Fork Session' },
    forkSessionAriaLabel: {
      id: 'userMessage.forkSessionAriaLabel',
      defaultMessage: 'Fork session with edited message',
    },
    forkSessionTitle: {
      id: 'userMessage.forkSessionTitle',
      defaultMessage: 'Create a new session with the edited message',
    },
    removeImageFromEdit: {
      id: 'userMessage.removeImageFromEdit',
      defaultMessage: 'Remove image from message',
    },
    resendButton: { id: 'userMessage.resendButton', defaultMessage: 'Resend' },
    resendMessageTitle: {
      id: 'userMessage.resendMessageTitle',
      defaultMessage: 'Send this message again',
    },
    undelivered: { id: 'userMessage.undelivered', defaultMessage: 'Not sent' },
    undeliveredResend: { id: 'userMessage.undeliveredResend', defaultMessage: 'Resend' },
  }),
  editInPlaceDescription: defineMessage<{ b: MessageTag }>({
    id: 'userMessage.editInPlaceDescription',
    defaultMessage:
      '<b>Edit in Place</b> updates this session • <b>Fork Session</b> creates a new session',
  }),
  editMessageAriaLabel: defineMessage<{ preview: MessageValue }>({
    id: 'userMessage.editMessageAriaLabel',
    defaultMessage: 'Edit message: {preview}',
  }),
}

export const messageCopyLinkMessages = defineMessages({
  copied: { id: 'messageCopyLink.copied', defaultMessage: 'Copied!' },
  copy: { id: 'messageCopyLink.copy', defaultMessage: 'Copy' },
})

import { defineMessage, defineMessages, type MessageValue } from 'react-intl'

export const markdownContentMessages = defineMessages({
  copyCode: { id: 'markdownContent.copyCode', defaultMessage: 'Copy code' },
  failedToOpenLink: {
    id: 'markdownContent.failedToOpenLink',
    defaultMessage: 'Failed to Open Link',
  },
  noApplicationFound: {
    id: 'markdownContent.noApplicationFound',
    defaultMessage: 'No application found to open this link.',
  },
})

export const localPathMessages = defineMessages({
  pathNotFound: {
    id: 'qemMessage.pathNotFound',
    defaultMessage: 'That file or folder is no longer there.',
  },
})

export const isOnServerMessage = defineMessage<{ server: MessageValue }>({
  id: 'qemMessage.isOnServer',
  defaultMessage:
    'This is on another computer, "{server}". Your system may sign in there with your account. Open it anyway?',
})

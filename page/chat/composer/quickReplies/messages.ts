import { defineMessages } from 'react-intl'

export const quickReplyMessages = defineMessages({
  dismiss: { id: 'quickReply.dismiss', defaultMessage: 'Hide quick replies' },
  groupLabel: { id: 'quickReply.groupLabel', defaultMessage: 'Quick replies' },
  hold: { id: 'quickReply.hold', defaultMessage: 'Not now' },
  start: { id: 'quickReply.start', defaultMessage: 'Yes, go ahead' },
})

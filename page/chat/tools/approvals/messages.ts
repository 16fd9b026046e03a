import { defineMessage, defineMessages, type MessageValue } from 'react-intl'

export const toolApprovalButtonsMessages = defineMessages({
  allowOnce: { id: 'toolApprovalButtons.allowOnce', defaultMessage: 'Allow Once' },
  allowedOnce: { id: 'toolApprovalButtons.allowedOnce', defaultMessage: 'Allowed once' },
  alwaysAllow: { id: 'toolApprovalButtons.alwaysAllow', defaultMessage: 'Always Allow' },
  alwaysAllowed: { id: 'toolApprovalButtons.alwaysAllowed', defaultMessage: 'Always allowed' },
  cancelled: { id: 'toolApprovalButtons.cancelled', defaultMessage: 'Cancelled' },
  deniedOnce: { id: 'toolApprovalButtons.deniedOnce', defaultMessage: 'Denied once' },
  deny: { id: 'toolApprovalButtons.deny', defaultMessage: 'Deny' },
  staleApprovalRequest: {
    id: 'toolApprovalButtons.staleApprovalRequest',
    defaultMessage: 'This approval request is no longer active.',
  },
})

export const toolConfirmationMessages = {
  allowToolCallWithName: defineMessage<{ toolName: MessageValue }>({
    id: 'toolConfirmation.allowToolCallWithName',
    defaultMessage: 'Allow {toolName}?',
  }),
  qemWouldLikeToCallWithName: defineMessage<{ toolName: MessageValue }>({
    id: 'toolConfirmation.qemWouldLikeToCallWithName',
    defaultMessage: 'Qem would like to call {toolName}. Allow?',
  }),
}

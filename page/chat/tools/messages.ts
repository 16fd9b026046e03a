import { defineMessage, defineMessages, type MessageValue } from 'react-intl'

export const toolCallWithResponseMessages = {
  ...defineMessages({
    code: { id: 'toolCallWithResponse.code', defaultMessage: 'Code' },
    loadingSpinner: {
      id: 'toolCallWithResponse.loadingSpinner',
      defaultMessage: 'Loading spinner',
    },
    logs: { id: 'toolCallWithResponse.logs', defaultMessage: 'Logs' },
    output: { id: 'toolCallWithResponse.output', defaultMessage: 'Output' },
    toolDetails: { id: 'toolCallWithResponse.toolDetails', defaultMessage: 'Tool Details' },
    toolResultAlt: { id: 'toolCallWithResponse.toolResultAlt', defaultMessage: 'Tool result' },
    viewSubagentSession: {
      id: 'toolCallWithResponse.viewSubagentSession',
      defaultMessage: 'View subagent session',
    },
    waitingForOutput: {
      id: 'toolCallWithResponse.waitingForOutput',
      defaultMessage: 'No output yet — the command has not printed anything.',
    },
  }),
  activityCount: defineMessage<{ count: MessageValue }>({
    id: 'toolCallWithResponse.activityCount',
    defaultMessage: 'Activity ({count})',
  }),
  extensionTooltip: defineMessage<{ name: MessageValue }>({
    id: 'toolCallWithResponse.extensionTooltip',
    defaultMessage: '{name} extension',
  }),
}

export const toolCallStatusIndicatorMessages = {
  toolStatus: defineMessage<{ status: MessageValue }>({
    id: 'toolCallStatusIndicator.toolStatus',
    defaultMessage: 'Tool status: {status}',
  }),
}

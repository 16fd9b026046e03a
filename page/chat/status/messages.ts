import { defineMessage, defineMessages, type MessageValue } from 'react-intl'

export const loadingQemMessages = {
  ...defineMessages({
    actionExecutingCode: { id: 'loadingQem.action.executingCode', defaultMessage: 'running code' },
    actionRunningCommand: {
      id: 'loadingQem.action.runningCommand',
      defaultMessage: 'running a command',
    },
    actionUpdatingPlan: {
      id: 'loadingQem.action.updatingPlan',
      defaultMessage: 'updating the plan',
    },
    compacting: {
      id: 'loadingQem.compacting',
      defaultMessage: 'qem is compacting the conversation...',
    },
    idle: { id: 'loadingQem.idle', defaultMessage: 'qem is working on it…' },
    loadingConversation: {
      id: 'loadingQem.loadingConversation',
      defaultMessage: 'loading conversation...',
    },
    restartingAgent: { id: 'loadingQem.restartingAgent', defaultMessage: 'restarting session...' },
    streaming: { id: 'loadingQem.streaming', defaultMessage: 'qem is working on it…' },
    thinking: { id: 'loadingQem.thinking', defaultMessage: 'qem is thinking…' },
    waiting: { id: 'loadingQem.waiting', defaultMessage: 'qem is waiting…' },
  }),
  actionCallingTool: defineMessage<{ tool: MessageValue }>({
    id: 'loadingQem.action.callingTool',
    defaultMessage: 'calling {tool}',
  }),
  actionDelegating: defineMessage<{ target: MessageValue }>({
    id: 'loadingQem.action.delegating',
    defaultMessage: 'delegating {target}',
  }),
  actionEditing: defineMessage<{ target: MessageValue }>({
    id: 'loadingQem.action.editing',
    defaultMessage: 'editing {target}',
  }),
  actionReading: defineMessage<{ target: MessageValue }>({
    id: 'loadingQem.action.reading',
    defaultMessage: 'reading {target}',
  }),
  actionRunning: defineMessage<{ target: MessageValue }>({
    id: 'loadingQem.action.running',
    defaultMessage: 'running {target}',
  }),
  actionSearching: defineMessage<{ target: MessageValue }>({
    id: 'loadingQem.action.searching',
    defaultMessage: 'searching {target}',
  }),
  actionWriting: defineMessage<{ target: MessageValue }>({
    id: 'loadingQem.action.writing',
    defaultMessage: 'writing {target}',
  }),
}

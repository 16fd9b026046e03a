import { defineMessage, type MessageValue } from 'react-intl'

export const parallelDelegatesMessages = {
  failed: defineMessage<{ count: MessageValue }>({
    id: 'parallelDelegates.failed',
    defaultMessage: '{count} failed',
  }),
  queued: defineMessage<{ count: MessageValue }>({
    id: 'parallelDelegates.queued',
    defaultMessage: '{count} queued',
  }),
  returned: defineMessage<{ count: MessageValue }>({
    id: 'parallelDelegates.returned',
    defaultMessage: '{count} back',
  }),
  running: defineMessage<{ count: MessageValue }>({
    id: 'parallelDelegates.running',
    defaultMessage: '{count} running',
  }),
  summary: defineMessage<{ total: MessageValue }>({
    id: 'parallelDelegates.summary',
    defaultMessage: '{total} tasks in parallel',
  }),
  taskFallback: defineMessage<{ index: MessageValue }>({
    id: 'parallelDelegates.taskFallback',
    defaultMessage: 'task {index}',
  }),
}

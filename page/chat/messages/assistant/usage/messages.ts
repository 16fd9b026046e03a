import { defineMessage, defineMessages, type MessageValue } from 'react-intl'

export const messageUsageStatsMessages = {
  ...defineMessages({
    cacheRead: { id: 'messageUsageStats.cacheRead', defaultMessage: 'cache read' },
    cacheWrite: { id: 'messageUsageStats.cacheWrite', defaultMessage: 'cache write' },
    compaction: { id: 'messageUsageStats.compaction', defaultMessage: 'Compaction' },
    firstToken: { id: 'messageUsageStats.firstToken', defaultMessage: 'First token' },
    input: { id: 'messageUsageStats.input', defaultMessage: 'Input' },
    output: { id: 'messageUsageStats.output', defaultMessage: 'Output' },
    speed: { id: 'messageUsageStats.speed', defaultMessage: 'Speed' },
    tokenUnit: { id: 'messageUsageStats.tokenUnit', defaultMessage: 'tok' },
    tokensPerSecondUnit: { id: 'messageUsageStats.tokensPerSecondUnit', defaultMessage: 'tok/s' },
    total: { id: 'messageUsageStats.total', defaultMessage: 'Total' },
    totalTime: { id: 'messageUsageStats.totalTime', defaultMessage: 'Total time' },
  }),
  cacheHitRate: defineMessage<{ percent: MessageValue }>({
    id: 'messageUsageStats.cacheHitRate',
    defaultMessage: '({percent}% of input)',
  }),
}

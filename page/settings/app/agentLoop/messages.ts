/*
 * Holds the texts of the agent loop settings in two groups: the loop's own title and description,
 * and the labels, titles and explanations of its separate operations. Each entry pairs an id with
 * an English default, which react-intl falls back to when the loaded translations lack that id. An
 * entry becomes text only through a call such as `formatMessage`, so nothing here is a finished
 * string.
 */
import { defineMessage, defineMessages, type MessageValue } from 'react-intl'

/**
 * The description covers both states of the option, on for the operation-based loop and off for
 * the legacy one, so new wording has to keep both halves.
 */
export const agentLoopMessages = defineMessages({
  description: {
    id: 'settings.agentLoop.description',
    defaultMessage: 'Use the operation-based agent loop. Turn this off to use the legacy loop.',
  },
  title: { id: 'settings.agentLoop.title', defaultMessage: 'Agent Loop' },
})

/**
 * The fixed texts are defined together and spread in, while `enable` stands apart because its type
 * argument declares the `{operation}` placeholder. With "Max turns" as the operation it reads
 * "Enable Max turns". An entry added after the spread under a name used inside it would silently
 * replace that one. The tool pair text promises an automatic cutoff when blank; this rests on the
 * cutoff setting having no initial value and on the number field removing the key for blank text.
 */
export const operationMessages = {
  ...defineMessages({
    autoPlaceholder: {
      id: 'settings.agentLoop.operations.auto.placeholder',
      defaultMessage: 'Auto',
    },
    blockLimitLabel: {
      id: 'settings.agentLoop.operations.blockLimit.label',
      defaultMessage: 'Block limit',
    },
    contextCompactionDescription: {
      id: 'settings.agentLoop.operations.contextCompaction.description',
      defaultMessage: 'Summarizes conversation history before the context window fills.',
    },
    contextCompactionTitle: {
      id: 'settings.agentLoop.operations.contextCompaction.title',
      defaultMessage: 'Context compaction',
    },
    cutoffLabel: { id: 'settings.agentLoop.operations.cutoff.label', defaultMessage: 'Cutoff' },
    failureTimeoutLabel: {
      id: 'settings.agentLoop.operations.failureTimeout.label',
      defaultMessage: 'Failure timeout',
    },
    heading: {
      id: 'settings.agentLoop.operations.heading',
      defaultMessage: 'Configurable operations',
    },
    maxTurnsDescription: {
      id: 'settings.agentLoop.operations.maxTurns.description',
      defaultMessage: 'Stops autonomous work and asks the user before continuing.',
    },
    maxTurnsTitle: {
      id: 'settings.agentLoop.operations.maxTurns.title',
      defaultMessage: 'Max turns',
    },
    recipeRetryDescription: {
      id: 'settings.agentLoop.operations.recipeRetry.description',
      defaultMessage: 'Runs recipe checks again when a configured success check fails.',
    },
    recipeRetryTitle: {
      id: 'settings.agentLoop.operations.recipeRetry.title',
      defaultMessage: 'Recipe retry',
    },
    retryTimeoutLabel: {
      id: 'settings.agentLoop.operations.retryTimeout.label',
      defaultMessage: 'Retry timeout',
    },
    slashCommandsDescription: {
      id: 'settings.agentLoop.operations.slashCommands.description',
      defaultMessage: 'Recognizes commands such as /compact, /skills, and recipe shortcuts.',
    },
    slashCommandsTitle: {
      id: 'settings.agentLoop.operations.slashCommands.title',
      defaultMessage: 'Slash commands',
    },
    stopHooksDescription: {
      id: 'settings.agentLoop.operations.stopHooks.description',
      defaultMessage: 'Lets hooks block completion while preventing endless stop cycles.',
    },
    stopHooksTitle: {
      id: 'settings.agentLoop.operations.stopHooks.title',
      defaultMessage: 'Stop hooks',
    },
    thresholdLabel: {
      id: 'settings.agentLoop.operations.threshold.label',
      defaultMessage: 'Threshold %',
    },
    toolPairCompactionDescription: {
      id: 'settings.agentLoop.operations.toolPairCompaction.description',
      defaultMessage:
        'Summarizes older tool requests and responses to save context. The cutoff is automatic when blank.',
    },
    toolPairCompactionTitle: {
      id: 'settings.agentLoop.operations.toolPairCompaction.title',
      defaultMessage: 'Tool pair compaction',
    },
    turnsLabel: { id: 'settings.agentLoop.operations.turns.label', defaultMessage: 'Turns' },
  }),
  enable: defineMessage<{ operation: MessageValue }>({
    id: 'settings.agentLoop.operations.enable',
    defaultMessage: 'Enable {operation}',
  }),
}

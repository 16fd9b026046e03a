import { useEffect } from 'react'
import { type MessageDescriptor, useIntl } from 'react-intl'
import { useConfig } from '../../../core/config/ConfigProvider'
import { useSetting } from '../../../core/settings/useSetting'
import { CardActionSlot } from '../../../ui/Card'
import { Switch } from '../../../ui/Switch'
import { TitledCard } from '../../../ui/TitledCard'
import { useChoice } from '../../useChoice'
import { AgentLimitField } from './AgentLimitField'
import { AgentOperationRow, OperationCheckbox } from './AgentOperationRow'
import { type AgentLimit, agentLimits } from './agentLimits'
import { agentLoopMessages, operationMessages as messages } from './messages'

/** Chooses between the current agent loop, whose steps can be configured, and the legacy one. */
export function AgentLoopSettings() {
  const { formatMessage } = useIntl()
  const title = formatMessage(agentLoopMessages.title)
  const isLegacy = useSetting('useLegacyAgentLoop') ?? false
  const [hasOperations, choose] = useChoice(title, !isLegacy, (isOn) =>
    hostBridge.setSetting('useLegacyAgentLoop', !isOn),
  )
  return (
    <TitledCard
      id="agent"
      title={title}
      description={formatMessage(agentLoopMessages.description)}
      action={
        <CardActionSlot>
          <Switch aria-label={title} checked={hasOperations} onCheckedChange={choose} />
        </CardActionSlot>
      }
    >
      {hasOperations && <Operations />}
    </TitledCard>
  )
}

function Operations() {
  const { formatMessage } = useIntl()
  const { config, refreshConfig } = useConfig()
  useEffect(() => {
    refreshConfig().catch((error) => console.error('Failed to load agent loop settings:', error))
  }, [refreshConfig])

  const text = (title: MessageDescriptor, description: MessageDescriptor) => ({
    title: formatMessage(title),
    description: formatMessage(description),
  })
  const field = (label: MessageDescriptor, limit: AgentLimit) => (
    <AgentLimitField label={formatMessage(label)} limit={limit} />
  )
  const summarizesTools = config.QEM_TOOL_PAIR_SUMMARIZATION === true
  return (
    <>
      <h3 className="text-sm text-text-quiet">{formatMessage(messages.heading)}</h3>
      <ul className="flex flex-col divide-y divide-border-primary">
        <AgentOperationRow
          {...text(messages.slashCommandsTitle, messages.slashCommandsDescription)}
          checkbox={
            <OperationCheckbox
              operation={formatMessage(messages.slashCommandsTitle)}
              configKey="QEM_SLASH_COMMANDS_ENABLED"
              isOn={config.QEM_SLASH_COMMANDS_ENABLED !== false}
            />
          }
        />
        <AgentOperationRow {...text(messages.maxTurnsTitle, messages.maxTurnsDescription)}>
          {field(messages.turnsLabel, agentLimits.turns)}
        </AgentOperationRow>
        <AgentOperationRow
          {...text(messages.contextCompactionTitle, messages.contextCompactionDescription)}
        >
          {field(messages.thresholdLabel, agentLimits.threshold)}
        </AgentOperationRow>
        <AgentOperationRow
          {...text(messages.toolPairCompactionTitle, messages.toolPairCompactionDescription)}
          checkbox={
            <OperationCheckbox
              operation={formatMessage(messages.toolPairCompactionTitle)}
              configKey="QEM_TOOL_PAIR_SUMMARIZATION"
              isOn={summarizesTools}
            />
          }
        >
          <AgentLimitField
            label={formatMessage(messages.cutoffLabel)}
            limit={agentLimits.cutoff}
            placeholder={formatMessage(messages.autoPlaceholder)}
            disabled={!summarizesTools}
          />
        </AgentOperationRow>
        <AgentOperationRow {...text(messages.recipeRetryTitle, messages.recipeRetryDescription)}>
          {field(messages.retryTimeoutLabel, agentLimits.retryTimeout)}
          {field(messages.failureTimeoutLabel, agentLimits.failureTimeout)}
        </AgentOperationRow>
        <AgentOperationRow {...text(messages.stopHooksTitle, messages.stopHooksDescription)}>
          {field(messages.blockLimitLabel, agentLimits.blockLimit)}
        </AgentOperationRow>
      </ul>
    </>
  )
}

import { useId } from 'react'
import { useIntl } from 'react-intl'
import { type ThinkingEffort, thinkingEfforts } from '../../core/providers/modelSelection'
import { StyledSelect } from '../../ui/StyledSelect'
import { switchModelModalMessages as messages } from './messages'

const labels = {
  off: messages.thinkingEffortOff,
  low: messages.claudeEffortLow,
  medium: messages.claudeEffortMedium,
  high: messages.claudeEffortHigh,
  max: messages.claudeEffortMax,
}

interface Props {
  value: ThinkingEffort
  onChange: (effort: ThinkingEffort) => void
}

export function ThinkingEffortSelect({ value, onChange }: Props) {
  const { formatMessage } = useIntl()
  const id = useId()
  const options = thinkingEfforts.map((effort) => ({
    value: effort,
    label: formatMessage(labels[effort]),
  }))
  return (
    <div className="flex flex-col gap-1.5">
      <label htmlFor={id} className="text-sm text-text-quiet">
        {formatMessage(messages.thinkingEffort)}
      </label>
      <StyledSelect
        inputId={id}
        blurInputOnSelect={false}
        options={options}
        value={options.find((option) => option.value === value)}
        onChange={(option) => option && onChange(option.value)}
        placeholder={formatMessage(messages.selectEffortLevel)}
      />
    </div>
  )
}

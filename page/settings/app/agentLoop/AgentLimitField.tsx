import { useId } from 'react'
import { useConfig } from '../../../core/config/ConfigProvider'
import { CommitInput } from '../../CommitInput'
import { useSave } from '../../useSave'
import { type AgentLimit, readNumber, showNumber } from './agentLimits'

interface Props {
  label: string
  limit: AgentLimit
  placeholder?: string
  disabled?: boolean
}

export function AgentLimitField({ label, limit, placeholder, disabled }: Props) {
  const { config, upsert, remove } = useConfig()
  const save = useSave()
  const id = useId()
  const { key, min, max, isPercentage } = limit

  const store = (typed: string) =>
    typed.trim() ? upsert(key, readNumber(limit, typed)) : remove(key, false)

  return (
    <div className="flex items-center gap-2">
      <label htmlFor={id} className="text-text-quiet text-xs">
        {label}
      </label>
      <CommitInput
        id={id}
        type="number"
        min={min}
        max={max}
        step={isPercentage ? 0.1 : 1}
        placeholder={placeholder}
        disabled={disabled}
        value={showNumber(limit, config[key])}
        onCommit={(typed) => save(label, () => store(typed))}
        className={placeholder ? 'h-8 w-36' : 'h-8 w-24'}
      />
    </div>
  )
}

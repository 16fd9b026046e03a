import type { ReactNode } from 'react'
import { useIntl } from 'react-intl'
import { useConfig } from '../../../core/config/ConfigProvider'
import { useChoice } from '../../useChoice'
import { operationMessages as messages } from './messages'

interface Props {
  title: string
  description: string
  checkbox?: ReactNode
  children?: ReactNode
}

/** A step of the agent loop, with its settings below. */
export const AgentOperationRow = ({ title, description, checkbox, children }: Props) => (
  <li className="flex gap-3 py-3 last:pb-0">
    <div className="min-w-0 flex-1">
      <h4 className="text-sm">{title}</h4>
      <p className="mt-0.5 text-text-quiet text-xs">{description}</p>
      {children && <div className="mt-2 flex flex-wrap gap-x-6 gap-y-2">{children}</div>}
    </div>
    {checkbox}
  </li>
)

interface CheckboxProps {
  operation: string
  configKey: string
  isOn: boolean
}

export function OperationCheckbox({ operation, configKey, isOn }: CheckboxProps) {
  const { formatMessage } = useIntl()
  const { upsert } = useConfig()
  const [isShownOn, choose] = useChoice(operation, isOn, (next) => upsert(configKey, next))
  return (
    <input
      type="checkbox"
      aria-label={formatMessage(messages.enable, { operation })}
      checked={isShownOn}
      onChange={({ target }) => void choose(target.checked)}
      className="mt-0.5 size-4 shrink-0 cursor-pointer"
    />
  )
}

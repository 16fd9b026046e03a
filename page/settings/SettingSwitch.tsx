import { type ReactNode, useId } from 'react'
import { Switch } from '../ui/Switch'
import { SettingRow } from './SettingRow'
import { useChoice } from './useChoice'

interface Props {
  title: string
  description?: ReactNode
  /** The stored value. */
  isOn: boolean
  /** Stores the new value. If that fails, the user is told and the switch goes back. */
  onChange: (isOn: boolean) => Promise<unknown>
  disabled?: boolean
}

export function SettingSwitch({ title, description, isOn, onChange, disabled }: Props) {
  const id = useId()
  const [isShownOn, choose] = useChoice(title, isOn, onChange)
  return (
    <SettingRow
      title={<label htmlFor={id}>{title}</label>}
      description={description && <div id={`${id}-description`}>{description}</div>}
    >
      <Switch
        id={id}
        aria-describedby={description ? `${id}-description` : undefined}
        checked={isShownOn}
        onCheckedChange={choose}
        disabled={disabled}
      />
    </SettingRow>
  )
}

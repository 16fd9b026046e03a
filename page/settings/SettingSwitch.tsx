import { type ReactNode, useId } from 'react'
import { Switch } from '../ui/Switch'
import { SettingRow } from './SettingRow'
import { useChoice } from './useChoice'

interface Props {
  title: string
  description?: ReactNode
  /** What is stored. */
  isOn: boolean
  /** Stores the choice; a failure shows. */
  onChange: (isOn: boolean) => Promise<unknown>
  disabled?: boolean
}

/** One thing to switch on or off, with what it means. */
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

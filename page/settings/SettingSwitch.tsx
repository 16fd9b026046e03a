import { type ReactNode, useId } from 'react'
import { Switch } from '../ui/Switch'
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
    <div className="flex items-center justify-between gap-4">
      <div className="min-w-0">
        <label htmlFor={id} className="block w-fit text-sm">
          {title}
        </label>
        {description && (
          <div id={`${id}-description`} className="mt-0.5 text-text-quiet text-xs">
            {description}
          </div>
        )}
      </div>
      <Switch
        id={id}
        aria-describedby={description ? `${id}-description` : undefined}
        checked={isShownOn}
        onCheckedChange={choose}
        disabled={disabled}
      />
    </div>
  )
}

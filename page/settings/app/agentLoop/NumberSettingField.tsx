/*
 * Renders a labelled number input for one backend setting and saves it under the setting's key.
 * The stored value goes through `showNumber` to become the field's text. Committed text goes back
 * through `readNumber`, which clamps it to the allowed range, while blank text removes the key
 * instead.
 */
import { useId } from 'react'
import { useConfig } from '../../../core/config/ConfigProvider'
import { CommitInput } from '../../CommitInput'
import { useSave } from '../../useSave'
import { type NumberSetting, readNumber, showNumber } from './numberSettings'

interface Props {
  label: string
  setting: NumberSetting
  placeholder?: string
  disabled?: boolean
}

export function NumberSettingField({ label, setting, placeholder, disabled }: Props) {
  const { config, upsert, remove } = useConfig()
  const save = useSave()
  const id = useId()
  const { key, min, max, isPercentage } = setting

  // Blank text has to be caught first, since `Number('')` is 0 and `readNumber` would store the
  // minimum. For the threshold, "85.5" is stored as 0.855.
  const store = (typed: string) =>
    typed.trim() ? upsert(key, readNumber(setting, typed)) : remove(key, false)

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
        value={showNumber(setting, config[key])}
        onCommit={(typed) => save(label, () => store(typed))}
        className={placeholder ? 'h-8 w-36' : 'h-8 w-24'}
      />
    </div>
  )
}

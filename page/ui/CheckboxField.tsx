import { useId } from 'react'
import { type MessageDescriptor, useIntl } from 'react-intl'

interface Props {
  label: MessageDescriptor
  hint?: MessageDescriptor
  checked: boolean
  onChange: (checked: boolean) => void
}

export function CheckboxField({ label, hint, checked, onChange }: Props) {
  const { formatMessage } = useIntl()
  const hintId = useId()
  return (
    <div className="flex flex-col gap-1">
      <label className="flex cursor-pointer items-center gap-2 self-start text-sm">
        <input
          type="checkbox"
          checked={checked}
          onChange={(event) => onChange(event.target.checked)}
          aria-describedby={hint && hintId}
          className="size-4 shrink-0 cursor-pointer"
        />
        {formatMessage(label)}
      </label>
      {hint && (
        <p id={hintId} className="pl-6 text-text-quiet text-xs">
          {formatMessage(hint)}
        </p>
      )}
    </div>
  )
}

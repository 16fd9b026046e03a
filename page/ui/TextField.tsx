import { type ComponentProps, type ReactNode, useId } from 'react'
import { type MessageDescriptor, useIntl } from 'react-intl'
import { FieldLabel } from './FieldLabel'
import { Input } from './Input'

interface Props extends Omit<ComponentProps<'input'>, 'onChange'> {
  label: ReactNode
  hint?: MessageDescriptor
  fault?: MessageDescriptor
  onChange: (text: string) => void
}

export function TextField({ label, hint, fault, onChange, required, ...rest }: Props) {
  const { formatMessage } = useIntl()
  const id = useId()
  const noteId = useId()
  const note = fault ?? hint
  return (
    <div className="flex flex-col gap-1.5">
      <FieldLabel htmlFor={id} isRequired={required}>
        {label}
      </FieldLabel>
      <Input
        id={id}
        autoComplete="off"
        spellCheck={false}
        aria-required={required}
        aria-invalid={fault !== undefined}
        aria-describedby={note && noteId}
        onChange={(event) => onChange(event.target.value)}
        {...rest}
      />
      {note && (
        <p
          id={noteId}
          role={fault && 'alert'}
          className={fault ? 'text-sm text-text-danger' : 'text-text-quiet text-xs'}
        >
          {formatMessage(note)}
        </p>
      )}
    </div>
  )
}

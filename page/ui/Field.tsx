import { type ReactNode, useId } from 'react'
import { type MessageDescriptor, useIntl } from 'react-intl'
import { FieldLabel } from './FieldLabel'

export interface FieldProps {
  label: ReactNode
  hint?: MessageDescriptor
  /** Validation error. Texts from the backend are plain strings. */
  fault?: MessageDescriptor | string
  required?: boolean
  /** Shown at the end of the label's line. */
  action?: ReactNode
}

interface Props extends FieldProps {
  children: (field: {
    id: string
    'aria-required'?: boolean
    'aria-invalid': boolean
    'aria-describedby'?: string
  }) => ReactNode
}

/** Form control with its label, and a hint or error below. */
export function Field({ label, hint, fault, required, action, children }: Props) {
  const { formatMessage } = useIntl()
  const id = useId()
  const noteId = useId()
  const note = fault ?? hint
  return (
    <div className="flex flex-col gap-1.5">
      <div className="flex items-end justify-between gap-2">
        <FieldLabel htmlFor={id} isRequired={required}>
          {label}
        </FieldLabel>
        {action}
      </div>
      {children({
        id,
        'aria-required': required,
        'aria-invalid': fault !== undefined,
        'aria-describedby': note && noteId,
      })}
      {note && (
        <p
          id={noteId}
          role={fault && 'alert'}
          className={fault ? 'text-sm text-text-danger' : 'text-text-quiet text-xs'}
        >
          {typeof note === 'string' ? note : formatMessage(note)}
        </p>
      )}
    </div>
  )
}

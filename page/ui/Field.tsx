import { type ReactNode, useId } from 'react'
import { type MessageDescriptor, useIntl } from 'react-intl'
import { FieldLabel } from './FieldLabel'

export interface FieldProps {
  label: ReactNode
  hint?: MessageDescriptor
  /** Validation error. Texts from the backend are plain strings. */
  fault?: MessageDescriptor | string
  required?: boolean
  /** Shown at the end of the label's line. The keyboard reaches it after the control. */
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
    <div className="grid grid-cols-[minmax(0,1fr)_auto] items-end gap-x-2 gap-y-1.5">
      <FieldLabel htmlFor={id} isRequired={required}>
        {label}
      </FieldLabel>
      <div className="col-span-2 row-start-2 flex min-w-0 flex-col gap-1.5">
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
      {action && <div className="col-start-2 row-start-1 flex">{action}</div>}
    </div>
  )
}

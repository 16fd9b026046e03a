/*
 * Wraps a select and a number input so that callers receive the new value as a string instead of
 * an event. Both controls generate an id and hand themselves to `LabeledField`, which ties the
 * label to them through it.
 */
import { type ComponentProps, type ReactNode, useId } from 'react'
import { type MessageDescriptor, useIntl } from 'react-intl'
import { cn } from '../../../ui/cn'
import { Input } from '../../../ui/Input'
import { NativeSelect } from '../../../ui/NativeSelect'

// Fields with an optional label before them, so that the picker reads like a sentence.

interface FieldProps {
  label?: MessageDescriptor
  onChange: (value: string) => void
}

function LabeledField({
  label,
  id,
  field,
}: Pick<FieldProps, 'label'> & { id: string; field: ReactNode }) {
  const { formatMessage } = useIntl()
  // Without a label the bare control is returned, and the caller names it, for example with
  // `aria-label`.
  if (!label) return field
  return (
    <div className="flex items-center gap-2">
      <label htmlFor={id}>{formatMessage(label)}</label>
      {field}
    </div>
  )
}

interface ChoiceProps extends FieldProps, Omit<ComponentProps<'select'>, 'onChange'> {
  /**
   * Descriptors are translated, while plain strings such as "AM" are shown as they are. Values
   * must be unique, since they are also the keys.
   */
  options: readonly (readonly [value: string, text: MessageDescriptor | string])[]
}

/**
 * `rest` is spread last, so an `id` passed in would replace the generated one and detach the
 * label.
 */
export function Choice({ label, options, onChange, ...rest }: ChoiceProps) {
  const { formatMessage } = useIntl()
  const id = useId()
  const field = (
    <NativeSelect id={id} onChange={(event) => onChange(event.target.value)} {...rest}>
      {options.map(([value, text]) => (
        <option key={value} value={value}>
          {typeof text === 'string' ? text : formatMessage(text)}
        </option>
      ))}
    </NativeSelect>
  )
  return <LabeledField label={label} id={id} field={field} />
}

type TextFieldProps = FieldProps & Omit<ComponentProps<'input'>, 'onChange'>

/**
 * Browsers report an empty string while the text isn't a number, so `onChange` must cope with "".
 * An `onFocus` passed in replaces the selecting one.
 */
export function NumberField({ label, className, onChange, ...rest }: TextFieldProps) {
  const id = useId()
  const field = (
    <Input
      id={id}
      type="number"
      onChange={(event) => onChange(event.target.value)}
      // Selects the number, so that typing replaces it.
      onFocus={(event) => event.target.select()}
      className={cn('w-16 pr-1', className)}
      {...rest}
    />
  )
  return <LabeledField label={label} id={id} field={field} />
}

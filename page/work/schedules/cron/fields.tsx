import { type ComponentProps, type ReactNode, useId } from 'react'
import { type MessageDescriptor, useIntl } from 'react-intl'
import { cn } from '../../../ui/cn'
import { Input } from '../../../ui/Input'
import { NativeSelect } from '../../../ui/NativeSelect'

// The picker reads as a sentence, in which most fields follow the words that name them.

interface FieldProps {
  words?: MessageDescriptor
  onChange: (value: string) => void
}

function Words({ words, id, field }: Pick<FieldProps, 'words'> & { id: string; field: ReactNode }) {
  const { formatMessage } = useIntl()
  if (!words) return field
  return (
    <div className="flex items-center gap-2">
      <label htmlFor={id}>{formatMessage(words)}</label>
      {field}
    </div>
  )
}

interface ChoiceProps extends FieldProps, Omit<ComponentProps<'select'>, 'onChange'> {
  options: readonly (readonly [value: string, label: MessageDescriptor | string])[]
}

export function Choice({ words, options, onChange, ...rest }: ChoiceProps) {
  const { formatMessage } = useIntl()
  const id = useId()
  const field = (
    <NativeSelect id={id} onChange={(event) => onChange(event.target.value)} {...rest}>
      {options.map(([value, label]) => (
        <option key={value} value={value}>
          {typeof label === 'string' ? label : formatMessage(label)}
        </option>
      ))}
    </NativeSelect>
  )
  return <Words words={words} id={id} field={field} />
}

type TextFieldProps = FieldProps & Omit<ComponentProps<'input'>, 'onChange'>

export function NumberField({ words, className, onChange, ...rest }: TextFieldProps) {
  const id = useId()
  const field = (
    <Input
      id={id}
      type="number"
      onChange={(event) => onChange(event.target.value)}
      // What is typed takes the place of the number.
      onFocus={(event) => event.target.select()}
      className={cn('w-16 pr-1', className)}
      {...rest}
    />
  )
  return <Words words={words} id={id} field={field} />
}

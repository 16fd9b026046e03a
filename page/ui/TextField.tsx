import type { ComponentProps } from 'react'
import { cn } from './cn'
import { Field, type FieldProps } from './Field'
import { Input } from './Input'
import { TextArea } from './TextArea'

type Props<Tag extends 'input' | 'textarea'> = FieldProps &
  Omit<ComponentProps<Tag>, 'onChange'> & { onChange: (text: string) => void }

export const TextField = ({
  label,
  hint,
  fault,
  onChange,
  required,
  action,
  ...rest
}: Props<'input'>) => (
  <Field {...{ label, hint, fault, required, action }}>
    {(field) => (
      <Input
        {...field}
        autoComplete="off"
        spellCheck={false}
        onChange={(event) => onChange(event.target.value)}
        {...rest}
      />
    )}
  </Field>
)

export const TextAreaField = ({
  label,
  hint,
  fault,
  onChange,
  required,
  action,
  className,
  ...rest
}: Props<'textarea'>) => (
  <Field {...{ label, hint, fault, required, action }}>
    {(field) => (
      <TextArea
        {...field}
        rows={3}
        onChange={(event) => onChange(event.target.value)}
        className={cn('resize-y', className)}
        {...rest}
      />
    )}
  </Field>
)

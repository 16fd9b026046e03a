import type { ComponentProps } from 'react'

export const FieldLabel = ({
  htmlFor,
  isRequired = false,
  children,
}: Pick<ComponentProps<'label'>, 'htmlFor' | 'children'> & { isRequired?: boolean }) => (
  <label htmlFor={htmlFor} className="text-sm">
    {children}
    {isRequired && (
      <span aria-hidden className="text-text-danger">
        {' *'}
      </span>
    )}
  </label>
)

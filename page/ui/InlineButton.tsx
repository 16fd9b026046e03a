import type { ComponentProps } from 'react'

/** A button within a sentence. */
export const InlineButton = (props: ComponentProps<'button'>) => (
  <button
    type="button"
    className="cursor-pointer underline underline-offset-4 hover:text-text-primary"
    {...props}
  />
)

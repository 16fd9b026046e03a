import { Toolbar as Kit } from 'radix-ui'
import type { ComponentProps } from 'react'

/**
 * A list of buttons that counts as one stop for Tab. Arrow keys move within it, which screen readers
 * allow only in a toolbar.
 */
export const ButtonList = (props: ComponentProps<typeof Kit.Root> & { 'aria-label': string }) => (
  <Kit.Root orientation="vertical" {...props} />
)

/** A button of a `ButtonList`. */
export const ListButton = Kit.Button

import type { ComponentProps } from 'react'
import { ScrollArea } from './ScrollArea'

/** Scrolling part of a dialog, whose title and buttons stay in view. */
export const ScrollingFields = (props: ComponentProps<'div'>) => (
  <ScrollArea className="-mx-6 flex min-h-0 flex-col" paddingX={6} paddingY={1}>
    <div className="flex flex-col gap-5" {...props} />
  </ScrollArea>
)

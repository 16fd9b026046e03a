import { ChevronRight } from 'lucide-react'
import type { ComponentProps } from 'react'
import { cn } from '../../ui/cn'
import { ListButton } from './ButtonList'

/** A heading in a `ButtonList` that opens and closes the section below it. */
export const SectionHeader = ({
  open,
  children,
  ...rest
}: ComponentProps<'button'> & { open: boolean }) => (
  <ListButton
    aria-expanded={open}
    className="flex h-7 w-full cursor-pointer items-center gap-1 rounded-md px-1 text-text-quiet text-xs hover:text-text-primary focus-visible:-outline-offset-2"
    {...rest}
  >
    <ChevronRight className={cn('size-3.5 shrink-0 transition-transform', open && 'rotate-90')} />
    {children}
  </ListButton>
)

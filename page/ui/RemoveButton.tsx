import { Trash2 } from 'lucide-react'
import type { ComponentProps } from 'react'
import { Button } from './Button'
import { cn } from './cn'

/** Leads to the question whether something is to be deleted. */
export const RemoveButton = ({ className, children, ...rest }: ComponentProps<typeof Button>) => (
  <Button
    variant="outline"
    className={cn('border-border-danger text-text-danger', className)}
    {...rest}
  >
    <Trash2 />
    {children}
  </Button>
)

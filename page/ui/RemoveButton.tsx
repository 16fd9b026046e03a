import { Trash2 } from 'lucide-react'
import type { ComponentProps } from 'react'
import { Button } from './Button'
import { cn } from './cn'

/** Button that opens the confirmation for deleting something. */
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

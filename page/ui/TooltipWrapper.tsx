import type { ComponentProps, ReactElement, ReactNode } from 'react'
import { Tooltip, TooltipContent, TooltipProvider, TooltipTrigger } from './Tooltip'

interface Props
  extends Pick<ComponentProps<typeof TooltipContent>, 'side' | 'align' | 'className'> {
  /** Element that shows the tooltip. */
  children: ReactElement
  tooltipContent: ReactNode
}

export function TooltipWrapper({
  children,
  tooltipContent,
  side = 'top',
  align = 'center',
  className,
}: Props) {
  return (
    <TooltipProvider>
      <Tooltip>
        <TooltipTrigger asChild>{children}</TooltipTrigger>
        <TooltipContent side={side} align={align} className={className}>
          {typeof tooltipContent === 'string' ? <p>{tooltipContent}</p> : tooltipContent}
        </TooltipContent>
      </Tooltip>
    </TooltipProvider>
  )
}

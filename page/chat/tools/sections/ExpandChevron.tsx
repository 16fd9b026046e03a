import { ChevronRight } from 'lucide-react'
import { cn } from '../../../ui/cn'

interface Props {
  /** Width and height in units of 4 px. */
  size: 3 | 5
  isExpanded: boolean
  className?: string
}

export const ExpandChevron = ({ size, isExpanded, className }: Props) => (
  <ChevronRight
    aria-hidden="true"
    className={cn(
      'shrink-0 text-text-secondary transition-transform',
      size === 3 ? 'size-3' : 'size-5',
      isExpanded && 'rotate-90',
      className,
    )}
  />
)

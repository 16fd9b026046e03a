import { type ReactNode, useState } from 'react'
import { cn } from '../../../ui/cn'
import { TooltipWrapper } from '../../../ui/TooltipWrapper'
import { ExpandChevron } from './ExpandChevron'

interface Props {
  label: ReactNode
  labelClassName?: string
  tooltip?: string
  /** Whether the section is expanded until the user toggles it. */
  isStartExpanded?: boolean
  /** A complete section is collapsed, unless the user has expanded it. */
  isComplete?: boolean
  className?: string
  children: ReactNode
}

export function ExpandableSection(props: Props) {
  const {
    label,
    labelClassName = 'font-mono',
    tooltip,
    isStartExpanded = false,
    isComplete = false,
    className,
    children,
  } = props
  const [choice, setChoice] = useState<boolean>()
  const isExpanded = choice ?? (isStartExpanded && !isComplete)
  const header = (
    <button
      type="button"
      aria-expanded={isExpanded}
      onClick={() => setChoice(!isExpanded)}
      className="group flex w-full cursor-pointer items-center justify-between gap-2 rounded-sm py-1 text-left text-[12.5px] tracking-tight"
    >
      <span className={cn('flex min-w-0 items-center gap-2', labelClassName)}>{label}</span>
      <ExpandChevron
        size={3}
        isExpanded={isExpanded}
        className="opacity-50 group-hover:opacity-100 group-focus-visible:opacity-100"
      />
    </button>
  )
  return (
    <div className={className}>
      {tooltip ? (
        <TooltipWrapper tooltipContent={tooltip} align="start">
          {header}
        </TooltipWrapper>
      ) : (
        header
      )}
      {isExpanded && <div className="pl-3">{children}</div>}
    </div>
  )
}

import type { ReactNode } from 'react'
import { Card } from '../../ui/Card'
import { cn } from '../../ui/cn'
import { Skeleton } from '../../ui/Skeleton'

const cardClass = 'gap-1.5 px-4 py-3 text-sm'

interface Props {
  name: string
  description: string
  badges?: ReactNode
  /** Renders the description in a monospaced font, for lists of tool names. */
  isCode?: boolean
}

/** Card of a skill, with its name, description and badges. */
export const SkillCard = ({ name, description, badges, isCode }: Props) => (
  <Card className={cardClass}>
    <div className="flex min-w-0 items-center gap-1.5">
      <h3 title={name} className="truncate font-medium">
        {name}
      </h3>
      {badges}
    </div>
    <p
      title={description}
      className={cn('line-clamp-2 text-text-quiet', isCode && 'font-mono text-xs leading-5')}
    >
      {description}
    </p>
  </Card>
)

export const SkillCardSkeleton = () => (
  <Card className={cardClass}>
    <Skeleton className="mt-0.5 h-4 w-3/4" />
    <Skeleton className="mt-1 h-4" />
  </Card>
)

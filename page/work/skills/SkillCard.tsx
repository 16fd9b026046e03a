import type { ReactNode } from 'react'
import { Card } from '../../ui/Card'
import { cn } from '../../ui/cn'
import { Skeleton } from '../../ui/Skeleton'

const look = 'gap-1.5 px-4 py-3 text-sm'

interface Props {
  name: string
  description: string
  badges?: ReactNode
  /** For descriptions that list names of tools. */
  isCode?: boolean
}

/** A thing that the agent knows how to do. */
export const SkillCard = ({ name, description, badges, isCode }: Props) => (
  <Card className={look}>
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
  <Card className={look}>
    <Skeleton className="mt-0.5 h-4 w-3/4" />
    <Skeleton className="mt-1 h-4" />
  </Card>
)

import type { ReactNode } from 'react'
import { cn } from '../../ui/cn'
import { Skeleton } from '../../ui/Skeleton'

/** All are of one height, so that nothing jumps while those out of sight are empty. */
export const skillRowLook =
  'flex h-24 flex-col gap-1.5 rounded-xl border border-border-primary bg-background-primary p-3 text-sm'

interface Props {
  name: string
  description: string
  badges?: ReactNode
  /** For descriptions that list names of tools. */
  isCode?: boolean
}

/** A thing that the agent knows how to do. */
export const SkillRow = ({ name, description, badges, isCode }: Props) => (
  <li className={skillRowLook}>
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
  </li>
)

export const SkillRowSkeleton = () => (
  <li className={skillRowLook}>
    <Skeleton className="mt-0.5 h-4 w-3/4" />
    <Skeleton className="mt-1 h-4" />
  </li>
)

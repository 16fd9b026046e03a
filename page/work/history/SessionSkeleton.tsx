import { Card } from '../../ui/Card'
import { Skeleton } from '../../ui/Skeleton'
import { SessionGrid } from './SessionGrid'

/** Widths of title and details, varied so that the placeholders don't look all alike. */
const widths = [
  ['75%', '35%', '65%', '50%', '25%'],
  ['55%', '40%', '50%', '60%', '20%'],
  ['85%', '30%', '70%', '45%', '20%'],
  ['65%', '45%', '60%', '55%', '25%'],
]

const groups = [
  [0, 1, 2, 3, 0],
  [1, 2, 3, 0, 1, 2],
  [3, 0, 1],
]

function SessionSkeleton({ variant }: { variant: number }) {
  const [title, ...details] = widths[variant % widths.length] ?? []
  return (
    <Card className="gap-2 p-3">
      <Skeleton className="mb-auto h-4" style={{ width: title }} />
      {details.map((width) => (
        <Skeleton key={width} className="h-2.5" style={{ width }} />
      ))}
    </Card>
  )
}

/** Placeholder for the list until its first page is loaded. */
export const HistorySkeleton = () =>
  groups.map((variants, group) => (
    <div key={group} className="pb-6">
      <div className="py-2">
        <Skeleton className="h-5 w-28" />
      </div>
      <SessionGrid items={variants}>
        {(variant) => <SessionSkeleton variant={variant} />}
      </SessionGrid>
    </div>
  ))

import { Skeleton } from '../../ui/Skeleton'

/** Placeholder for rows that are still loading. */
export function NavRowsSkeleton({ rows = 5 }: { rows?: number }) {
  return (
    <div data-testid="nav-rows-skeleton" aria-hidden="true">
      {Array.from({ length: rows }, (_, index) => {
        const style = { animationDelay: `${index * 60}ms` }
        return (
          <div key={index} className="flex items-center gap-2 px-2 py-1.5">
            <Skeleton className="size-2 shrink-0 rounded-full" style={style} />
            <div className="min-w-0 space-y-1.5">
              <Skeleton className="h-3 w-[150px] max-w-full" style={style} />
              <Skeleton className="h-2 w-[90px] max-w-full" style={style} />
            </div>
          </div>
        )
      })}
    </div>
  )
}

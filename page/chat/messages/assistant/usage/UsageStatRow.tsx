import { cn } from '../../../../ui/cn'

interface Props {
  label: string
  /** The row is left out if the value is undefined. */
  value: string | undefined
  /** Whether the value is part of the one above, and therefore indented. */
  sub?: boolean
}

export function UsageStatRow({ label, value, sub = false }: Props) {
  if (value === undefined) return null
  return (
    <div className={cn('flex justify-between gap-6', sub && 'pl-3 opacity-70')}>
      <dt>{label}</dt>
      <dd className="font-mono tabular-nums">{value}</dd>
    </div>
  )
}

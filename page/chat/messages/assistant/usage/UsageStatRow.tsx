import { cn } from '../../../../ui/cn'

interface Props {
  label: string
  /** Without a value there is no row. */
  value: string | undefined
  /** The row tells a part of the one above. */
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

import { cn } from '../../ui/cn'

/** Ending of a file name. No kind of program has one longer than 12 characters. */
const ending = /\.[^.]{1,12}$/

interface Props {
  name: string
  /** Classes that limit the length of what stands before the ending. */
  limit?: string
  className?: string
}

/**
 * Shows a file's name. A long one is cut off before its ending, which tells a program from a
 * document.
 */
export function FileName({ name, limit = 'truncate', className }: Props) {
  const end = name.search(ending)
  const stem = end > 0 ? name.slice(0, end) : name
  return (
    <p title={name} className={cn('flex min-w-0 items-end', className)}>
      <span className={limit}>{stem}</span>
      <span className="shrink-0 whitespace-pre">{name.slice(stem.length)}</span>
    </p>
  )
}

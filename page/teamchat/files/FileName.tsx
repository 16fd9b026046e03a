import { cn } from '../../ui/cn'
import { splitEnding } from './fileNameEnding'

/** Shows a file's name in one line. A long one is cut off before its ending. */
export function FileName({ name, className }: { name: string; className?: string }) {
  const [stem, ending] = splitEnding(name)
  return (
    <p title={name} className={cn('flex min-w-0 items-end', className)}>
      <span className="truncate">{stem}</span>
      <span className="shrink-0 whitespace-pre">{ending}</span>
    </p>
  )
}

import { ChevronRight } from 'lucide-react'
import { MarkdownContent } from '../../chat/markdown/MarkdownContent'
import type { ColabMessage } from '../../core/aqo/conversations'
import { cn } from '../../ui/cn'
import {
  classifyColabSystemEvent,
  colabSystemEventStyles,
  isSystemEventExpandable,
  summarizeSystemEvent,
} from './systemEvents'

interface Props {
  message: ColabMessage
  isExpanded: boolean
  onToggle: () => void
}

/** Message from the platform itself, such as about a new task. */
export function SystemEventRow({ message, isExpanded, onToggle }: Props) {
  const { body, created_at } = message
  const { icon: Icon, chip } = colabSystemEventStyles[classifyColabSystemEvent(body)]
  const isExpandable = isSystemEventExpandable(body)
  const line = (
    <>
      <span className={cn('grid size-5 shrink-0 place-items-center rounded-full', chip)}>
        <Icon className="size-3" />
      </span>
      <span className="min-w-0 truncate">{summarizeSystemEvent(body)}</span>
      {isExpandable && (
        <ChevronRight
          className={cn('size-3 shrink-0 transition-transform', isExpanded && 'rotate-90')}
        />
      )}
      <time className="shrink-0 tabular-nums">{created_at.slice(11, 16)}</time>
    </>
  )
  const look =
    'mx-auto flex w-fit max-w-full items-center gap-2 rounded-full px-2 py-0.5 text-text-quiet text-xs'
  return (
    <>
      {isExpandable ? (
        <button
          type="button"
          aria-expanded={isExpanded}
          onClick={onToggle}
          className={cn(look, 'cursor-pointer hover:bg-background-secondary')}
        >
          {line}
        </button>
      ) : (
        <p className={look}>{line}</p>
      )}
      {isExpandable && isExpanded && (
        <div className="mx-auto mt-1 max-w-lg rounded-lg bg-background-secondary/60 px-3 py-2 text-xs">
          <MarkdownContent content={body} />
        </div>
      )}
    </>
  )
}

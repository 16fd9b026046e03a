import { useRef, useState } from 'react'
import { toTextPages } from '../../../core/chat/textPages'
import { cn } from '../../../ui/cn'
import { ExpandChevron } from './ExpandChevron'
import { LongText } from './LongText'

const maxShortValueLength = 60
/** Maximum number of characters in a collapsed row. No window shows more in one line. */
const maxFirstLineLength = 400

function toText(value: unknown): string {
  if (typeof value === 'string') return value.trim()
  return typeof value === 'object' ? JSON.stringify(value, null, 2) : String(value)
}

function Row({ name, value }: { name: string; value: unknown }) {
  const [isExpanded, setIsExpanded] = useState(false)
  const text = toText(value)
  const isExpandable = text.length > maxShortValueLength || text.includes('\n')
  const chevron = useRef<HTMLButtonElement>(null)

  function toggleUnlessSelecting() {
    if (document.getSelection()?.isCollapsed !== false) chevron.current?.click()
  }

  return (
    <div className="flex items-start gap-2 py-0.5">
      {/* biome-ignore lint/a11y/noStaticElementInteractions: the chevron is there for the keyboard */}
      {/* biome-ignore lint/a11y/useKeyWithClickEvents: likewise */}
      <div
        onClick={toggleUnlessSelecting}
        className={cn('flex min-w-0 flex-1 gap-2', isExpandable && 'cursor-pointer')}
      >
        <span className="w-35 shrink-0 break-words text-muted text-xs leading-5">{name}</span>
        {isExpanded ? (
          <div className="thin-scrollbar max-h-128 min-w-0 flex-1 overflow-auto">
            <LongText pages={toTextPages(text)} />
          </div>
        ) : (
          <span className="min-w-0 flex-1 truncate font-mono text-xs leading-5">
            {text.slice(0, maxFirstLineLength).split('\n', 1)}
          </span>
        )}
      </div>
      {isExpandable && (
        <button
          ref={chevron}
          type="button"
          aria-label={name}
          aria-expanded={isExpanded}
          onClick={() => setIsExpanded(!isExpanded)}
          className="cursor-pointer rounded-sm"
        >
          <ExpandChevron size={5} isExpanded={isExpanded} />
        </button>
      )}
    </div>
  )
}

/** Arguments of a tool call, each in one line until it is expanded. */
export const ToolArgumentsView = ({ args }: { args: Record<string, unknown> }) => (
  <div>
    {Object.entries(args).map(([name, value]) => (
      <Row key={name} name={name} value={value} />
    ))}
  </div>
)

import type { ToolStatus } from '../toolCallState'
import { ToolStatusIndicator } from './ToolStatusIndicator'
import { getToolIcon } from './toolIcons'

interface Props {
  /** The tool's short name. */
  toolName: string
  status: ToolStatus
}

export function ToolIconWithStatus({ toolName, status }: Props) {
  const { background, glyph } = getToolIcon(toolName)
  return (
    <span className="relative shrink-0">
      <svg
        viewBox="0 0 11 11"
        aria-hidden="true"
        style={{ background }}
        className="size-3 rounded-[2px] ring-1 ring-black/10 dark:ring-white/20"
      >
        {glyph}
      </svg>
      <ToolStatusIndicator status={status} />
    </span>
  )
}

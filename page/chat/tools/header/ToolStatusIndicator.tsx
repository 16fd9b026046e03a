import { useIntl } from 'react-intl'
import { cn } from '../../../ui/cn'
import { toolCallStatusIndicatorMessages as messages } from '../messages'
import type { ToolStatus } from '../toolCallState'

const colours: Record<ToolStatus, string> = {
  pending: 'bg-zinc-400',
  loading: 'animate-pulse bg-yellow-500',
  success: 'bg-green-500',
  // The mark tells it from a success without colours.
  error:
    "flex size-3 items-center justify-center bg-red-600 font-bold text-[9px] text-white leading-none before:content-['!']",
  stopped: 'bg-zinc-400',
}

export function ToolStatusIndicator({ status }: { status: ToolStatus }) {
  const { formatMessage } = useIntl()
  return (
    <span
      role="img"
      aria-label={formatMessage(messages.toolStatus, { status })}
      className={cn(
        'absolute -top-1 -right-1 size-2 rounded-full border border-background-primary',
        colours[status],
      )}
    />
  )
}

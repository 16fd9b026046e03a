import { cn } from '../../../ui/cn'
import { alertLooks } from './alertLooks'
import { ContextUse } from './ContextUse'
import type { ContextAlert } from './contextAlert'

export function ContextAlertBox({ alert }: { alert: ContextAlert }) {
  const { message, progress, action } = alert
  const { Icon, box } = alertLooks[alert.type]
  return (
    <div className={cn('px-2 py-2 text-[11px]', box)}>
      {progress ? (
        <ContextUse {...alert} {...progress} />
      ) : (
        <div className="flex items-start gap-2">
          <Icon className="size-5 shrink-0" />
          <div className="min-w-0 whitespace-pre-line py-0.5">
            {message}
            {action && (
              <button
                type="button"
                onClick={action.onClick}
                className="block cursor-pointer underline"
              >
                {action.text}
              </button>
            )}
          </div>
        </div>
      )}
    </div>
  )
}

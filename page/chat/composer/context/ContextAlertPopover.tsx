import { Popover as Kit } from 'radix-ui'
import { type ReactNode, useRef } from 'react'
import { Button } from '../../../ui/Button'
import { cn } from '../../../ui/cn'
import { ContextUse } from './ContextUse'
import type { ContextAlert } from './contextAlert'
import { usePanelOpening } from './usePanelOpening'
import { AlertType, alertLooks } from './warningLevels'

interface Props {
  alerts: readonly ContextAlert[]
  children: ReactNode
}

/** Button that opens the alerts, with a coloured dot for errors and warnings. */
export function ContextAlertPopover({ alerts, children }: Props) {
  const panel = useRef<HTMLDivElement>(null)
  const { isOpen, changeOpen, hideLater, keepOpen } = usePanelOpening()
  const text = alerts.map(({ message }) => message).join('\n')
  const worst = [AlertType.Error, AlertType.Warning].find((wanted) =>
    alerts.some(({ type }) => type === wanted),
  )
  const isTypedInto = () => panel.current?.querySelector('input:focus') !== null

  return (
    <Kit.Root open={isOpen} onOpenChange={changeOpen}>
      <Kit.Trigger asChild>
        <Button
          variant="ghost"
          size="sm"
          title={text}
          disabled={alerts.length === 0}
          onPointerEnter={keepOpen}
          onPointerLeave={hideLater}
          className="px-2 disabled:opacity-100"
        >
          {worst && <span className={cn('size-[5px] rounded-full', alertLooks[worst].dot)} />}
          {children}
        </Button>
      </Kit.Trigger>
      <Kit.Portal>
        <Kit.Content
          ref={panel}
          side="top"
          sideOffset={8}
          collisionPadding={10}
          aria-label={text}
          onPointerEnter={keepOpen}
          onPointerLeave={() => {
            if (!isTypedInto()) changeOpen(false)
          }}
          onCloseAutoFocus={(event) => {
            if (document.activeElement !== document.body) event.preventDefault()
          }}
          onEscapeKeyDown={(event) => {
            if (isTypedInto()) event.preventDefault()
          }}
          onInteractOutside={(event) => {
            if (!(event.target instanceof Element) || !event.target.closest('input, button')) return
            event.preventDefault()
            hideLater()
          }}
          className="popup z-50 min-w-[190px] max-w-[280px] divide-y divide-border-primary overflow-hidden rounded-lg shadow-lg outline-none"
        >
          {alerts.map((alert) => (
            <div
              key={`${alert.type} ${alert.message}`}
              className={cn('px-2 py-2 text-[11px]', alertLooks[alert.type].box)}
            >
              <ContextUse {...alert} />
            </div>
          ))}
        </Kit.Content>
      </Kit.Portal>
    </Kit.Root>
  )
}

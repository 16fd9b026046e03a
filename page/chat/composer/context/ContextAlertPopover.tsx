import { Popover as Kit } from 'radix-ui'
import { type ReactNode, useRef } from 'react'
import { Button } from '../../../ui/Button'
import { cn } from '../../../ui/cn'
import { alertLooks } from './alertLooks'
import { ContextAlertBox } from './ContextAlertBox'
import { AlertType, type ContextAlert } from './contextAlert'
import { usePanelOpening } from './usePanelOpening'

interface Props {
  alerts: readonly ContextAlert[]
  children: ReactNode
}

/** How long the panel waits for the pointer to come back, or to arrive. */
const patienceMs = 1000

/** A button that shows the alerts, with a dot when one is serious. */
export function ContextAlertPopover({ alerts, children }: Props) {
  const trigger = useRef<HTMLButtonElement>(null)
  const panel = useRef<HTMLDivElement>(null)
  const { isOpen, changeOpen, hideAfter, stay } = usePanelOpening(alerts)
  const text = alerts.map(({ message }) => message).join('\n')
  const worst = [AlertType.Error, AlertType.Warning].find((wanted) =>
    alerts.some(({ type }) => type === wanted),
  )
  const isTypedInto = () => panel.current?.querySelector('input:focus') !== null

  return (
    <Kit.Root open={isOpen} onOpenChange={changeOpen}>
      <Kit.Trigger asChild>
        <Button
          ref={trigger}
          variant="ghost"
          size="sm"
          title={text}
          disabled={alerts.length === 0}
          onPointerEnter={stay}
          onPointerLeave={() => hideAfter(patienceMs)}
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
          onPointerEnter={stay}
          onPointerLeave={() => {
            if (!isTypedInto()) changeOpen(false)
          }}
          onOpenAutoFocus={(event) => {
            // What opens by itself doesn't take the keyboard from anybody.
            if (document.activeElement !== trigger.current) event.preventDefault()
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
            hideAfter(patienceMs)
          }}
          className="popup z-50 min-w-[190px] max-w-[280px] divide-y divide-border-primary overflow-hidden rounded-lg shadow-lg outline-none"
        >
          {alerts.map((alert) => (
            <ContextAlertBox key={`${alert.type} ${alert.message}`} alert={alert} />
          ))}
        </Kit.Content>
      </Kit.Portal>
    </Kit.Root>
  )
}

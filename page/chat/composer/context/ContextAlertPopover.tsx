import { Popover as Kit } from 'radix-ui'
import { type ReactNode, useRef } from 'react'
import { Button } from '../../../ui/Button'
import { cn } from '../../../ui/cn'
import { useReturnFocus } from '../../../ui/useReturnFocus'
import { ContextUse } from './ContextUse'
import type { ContextAlert } from './contextAlert'
import { usePanelOpening } from './usePanelOpening'
import { alertLooks } from './warningLevels'

interface Props {
  /** Undefined while nothing is known. The button is disabled then. */
  alert?: ContextAlert
  children: ReactNode
}

/** Button that opens the alert, with a coloured dot for errors and warnings. */
export function ContextAlertPopover({ alert, children }: Props) {
  const panel = useRef<HTMLDivElement>(null)
  const { isOpen, changeOpen, hideLater, keepOpen } = usePanelOpening()
  const returnFocus = useReturnFocus()
  const look = alert && alertLooks[alert.type]
  const isTypedInto = () => panel.current?.querySelector('input:focus') !== null

  return (
    <Kit.Root open={isOpen} onOpenChange={changeOpen}>
      <Kit.Trigger asChild>
        <Button
          variant="ghost"
          size="sm"
          title={alert?.message ?? ''}
          disabled={!alert}
          onPointerEnter={keepOpen}
          onPointerLeave={hideLater}
          className="px-2 disabled:opacity-100"
        >
          {look?.dot && <span className={cn('size-[5px] rounded-full', look.dot)} />}
          {children}
        </Button>
      </Kit.Trigger>
      <Kit.Portal>
        <Kit.Content
          ref={panel}
          side="top"
          sideOffset={8}
          collisionPadding={10}
          aria-label={alert?.message}
          onPointerEnter={keepOpen}
          onPointerLeave={() => {
            if (!isTypedInto()) changeOpen(false)
          }}
          {...returnFocus}
          onEscapeKeyDown={(event) => {
            if (isTypedInto()) event.preventDefault()
          }}
          onInteractOutside={(event) => {
            if (!(event.target instanceof Element) || !event.target.closest('input, button')) return
            event.preventDefault()
            hideLater()
          }}
          className="popup z-50 min-w-[190px] max-w-sm overflow-hidden rounded-lg shadow-lg outline-none"
        >
          {alert && (
            <div className={cn('px-2 py-2 text-[11px]', look?.box)}>
              <ContextUse {...alert} />
            </div>
          )}
        </Kit.Content>
      </Kit.Portal>
    </Kit.Root>
  )
}

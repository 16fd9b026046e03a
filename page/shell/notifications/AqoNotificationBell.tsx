import { Bell } from 'lucide-react'
import { Popover } from 'radix-ui'
import { useEffect, useEffectEvent, useRef, useState } from 'react'
import { useIntl } from 'react-intl'
import { useAqoStatus } from '../../core/aqo/useAqoStatus'
import { useStore } from '../../core/store'
import { Button } from '../../ui/Button'
import { useReturnFocus } from '../../ui/useReturnFocus'
import { zIndexLayers } from '../../ui/zIndexLayers'
import { bellRequest } from './bellRequest'
import { aqoNotificationsMessages as messages } from './messages'
import { NotificationPanel } from './NotificationPanel'
import { useAqoNotifications } from './useAqoNotifications'
import { useAqoUnread } from './useAqoUnread'

/** Opens the Aqo platform's notifications. Hidden while the user is signed out. */
export function AqoNotificationBell() {
  const status = useAqoStatus()
  return status?.loggedIn ? <SignedInBell server={status.server} /> : null
}

function SignedInBell({ server }: { server: string }) {
  const { formatMessage } = useIntl()
  const [open, setOpen] = useState(false)
  const unread = useAqoUnread()
  const list = useAqoNotifications(open)
  const title = formatMessage(messages.title)
  const panel = useRef<HTMLDivElement>(null)
  const returnFocus = useReturnFocus()

  const { isWanted } = useStore(bellRequest)
  const show = useEffectEvent(() => {
    bellRequest.set({ isWanted: false })
    // Opening the list loads it, so only an open list needs a reload.
    if (open) list.reload()
    else setOpen(true)
  })
  useEffect(() => {
    if (isWanted) show()
  }, [isWanted])

  return (
    <Popover.Root open={open} onOpenChange={setOpen}>
      <div className="no-drag relative flex">
        <Popover.Trigger asChild>
          <Button
            variant="ghost"
            size="sm"
            data-testid="aqo-notification-bell-button"
            aria-label={title}
            title={title}
          >
            <Bell className="size-4" />
          </Button>
        </Popover.Trigger>
        {/* Beside the button, since screen readers skip what a labelled button contains. */}
        {unread > 0 && (
          <span
            role="status"
            data-testid="aqo-unread-badge"
            aria-label={formatMessage(messages.unreadAria, { count: unread })}
            className="pointer-events-none absolute top-0 right-1 min-w-4 rounded-full bg-background-danger px-1 text-center text-[10px] text-text-inverse leading-4"
          >
            {unread > 9 ? '9+' : unread}
          </span>
        )}
      </div>
      <Popover.Portal>
        <Popover.Content
          align="start"
          sideOffset={6}
          collisionPadding={8}
          aria-label={title}
          data-testid="aqo-notification-panel"
          {...returnFocus}
          onOpenAutoFocus={(event) => {
            returnFocus.onOpenAutoFocus()
            // Focus the panel: while the list loads, its first button is the one at the end.
            event.preventDefault()
            panel.current?.focus()
          }}
          // Keep the panel open when the text box of a new window takes the focus.
          onFocusOutside={(event) => event.preventDefault()}
          ref={panel}
          style={{ zIndex: zIndexLayers.POPOVER }}
          className="popup no-drag flex max-h-[min(560px,var(--radix-popover-content-available-height))] w-[min(320px,calc(100vw-16px))] flex-col overflow-hidden rounded-lg border border-border-primary bg-background-primary text-sm text-text-primary shadow-lg outline-none"
        >
          <NotificationPanel list={list} server={server} />
        </Popover.Content>
      </Popover.Portal>
    </Popover.Root>
  )
}

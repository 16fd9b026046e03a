import { LoaderCircle } from 'lucide-react'
import { useIntl } from 'react-intl'
import type { AqoNotification } from '../../../bridge/records/aqo'
import { buildSettings } from '../../buildSettings'
import { formatMessageTime } from '../../core/formatMessageTime'
import { Button } from '../../ui/Button'
import { cn } from '../../ui/cn'
import { aqoNotificationsMessages as messages } from './messages'
import type { useAqoNotifications } from './useAqoNotifications'

interface Props {
  list: ReturnType<typeof useAqoNotifications>
  /** The platform where the user is signed in. */
  server: string
}

export function NotificationPanel({ list, server }: Props) {
  const { formatMessage } = useIntl()
  const { notifications, progress, reload, showRead } = list
  const unreadIds = notifications.flatMap(({ id, read }) => (id && !read ? [id] : []))

  function markRead({ id, read }: AqoNotification) {
    if (!id || read) return
    showRead(id)
    // It is read here; the platform may learn that from the next click.
    hostBridge.aqoMarkRead(id).catch(() => {})
  }

  async function markAllRead() {
    showRead()
    const { ok } = await hostBridge.aqoMarkAllRead(unreadIds).catch(() => ({ ok: false }))
    if (!ok) reload()
  }

  const viewAll = () =>
    hostBridge.openExternal(`${(server || buildSettings.platformUrl).replace(/\/$/, '')}/notify`)

  return (
    <>
      <header className="flex min-h-10 items-center justify-between gap-2 border-border-primary border-b px-3">
        <h2 className="font-medium">{formatMessage(messages.title)}</h2>
        {unreadIds.length > 0 && (
          <Button variant="ghost" size="xs" data-testid="aqo-mark-all-read" onClick={markAllRead}>
            {formatMessage(messages.markAllRead)}
          </Button>
        )}
      </header>
      {notifications.length > 0 ? (
        <ul className="min-h-0 flex-1 overflow-y-auto p-1">
          {notifications.map((item) => (
            <li key={item.id}>
              <NotificationRow item={item} onClick={() => markRead(item)} />
            </li>
          ))}
        </ul>
      ) : (
        <p className="flex items-center justify-center gap-2 px-3 py-8 text-text-quiet">
          {progress === 'loading' && <LoaderCircle className="size-4 animate-spin" />}
          {formatMessage(
            { loading: messages.loading, failed: messages.error, loaded: messages.empty }[progress],
          )}
        </p>
      )}
      <footer className="border-border-primary border-t p-1 text-center">
        <Button
          variant="ghost"
          size="xs"
          data-testid="aqo-notifications-view-all"
          onClick={viewAll}
        >
          {formatMessage(messages.viewAll)}
        </Button>
      </footer>
    </>
  )
}

function NotificationRow({ item, onClick }: { item: AqoNotification; onClick: () => void }) {
  const intl = useIntl()
  const created = Date.parse(item.created_at ?? '')
  return (
    <button
      type="button"
      data-testid={`aqo-notification-item-${item.id}`}
      onClick={onClick}
      className="w-full cursor-pointer rounded-md px-2 py-1.5 text-left hover:bg-background-secondary"
    >
      <span className="flex items-baseline gap-2">
        {!item.read && (
          <span className="size-1.5 shrink-0 self-center rounded-full bg-background-danger" />
        )}
        <span className={cn('min-w-0 flex-1 break-words', !item.read && 'font-medium')}>
          {item.title}
        </span>
        {created > 0 && (
          <time className="shrink-0 text-text-quiet text-xs">
            {formatMessageTime(created / 1000, intl)}
          </time>
        )}
      </span>
      {item.body && <span className="line-clamp-2 text-text-quiet text-xs">{item.body}</span>}
    </button>
  )
}

import { LoaderCircle } from 'lucide-react'
import { useIntl } from 'react-intl'
import * as buildSettings from '../../../bridge/buildSettings'
import type { AqoNotification } from '../../../bridge/records/aqo'
import { withoutTags } from '../../../bridge/withoutTags'
import { formatMessageTime } from '../../core/formatMessageTime'
import { Button } from '../../ui/Button'
import { cn } from '../../ui/cn'
import { aqoNotificationsMessages as messages } from './messages'
import type { useAqoNotifications } from './useAqoNotifications'

interface Props {
  list: ReturnType<typeof useAqoNotifications>
  /** Address of the platform where the user is signed in. */
  server: string
}

export function NotificationPanel({ list, server }: Props) {
  const { formatMessage } = useIntl()
  const { notifications, progress, reload, showRead } = list
  const unreadIds = notifications.flatMap(({ id, read }) => (id && !read ? [id] : []))

  function markRead({ id, read }: AqoNotification) {
    if (!id || read) return
    showRead(id)
    // A failure doesn't matter: the item shows as read, and another click tells the platform again.
    hostBridge.aqoMarkRead(id).catch(() => {})
  }

  async function markAllRead() {
    showRead()
    await hostBridge.aqoMarkAllRead(unreadIds).catch(() => {})
    // If the panel was reopened meanwhile, its list may still show the items as unread.
    reload()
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
        <ul className="thin-scrollbar min-h-0 flex-1 overflow-y-auto p-1">
          {notifications.map((item) => (
            // Skips the layout of rows out of view, as there may be a thousand.
            <li
              key={item.id}
              className="[contain-intrinsic-size:auto_32px] [content-visibility:auto]"
            >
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

/** Texts of the platform may have another type or contain HTML. */
const plainText = (text: unknown) => (typeof text === 'string' ? withoutTags(text).trim() : '')

function NotificationRow({ item, onClick }: { item: AqoNotification; onClick: () => void }) {
  const intl = useIntl()
  const created = Date.parse(item.created_at ?? '')
  const title = plainText(item.title)
  const body = plainText(item.body)
  return (
    <button
      type="button"
      data-testid={`aqo-notification-item-${item.id}`}
      onClick={onClick}
      className="flex w-full cursor-pointer gap-2 rounded-md px-2 py-1.5 text-left hover:bg-background-secondary focus-visible:-outline-offset-2"
    >
      <span
        className={cn(
          'mt-[7px] size-1.5 shrink-0 rounded-full',
          !item.read && 'bg-background-danger',
        )}
      />
      <span className="min-w-0 flex-1">
        <span className="flex items-baseline gap-2">
          <span className={cn('min-w-0 flex-1 break-words', !item.read && 'font-medium')}>
            {title || intl.formatMessage(messages.title)}
          </span>
          {created > 0 && (
            <time className="shrink-0 text-text-quiet text-xs">
              {formatMessageTime(created / 1000, intl)}
            </time>
          )}
        </span>
        {body && <span className="line-clamp-2 text-text-quiet text-xs">{body}</span>}
      </span>
    </button>
  )
}

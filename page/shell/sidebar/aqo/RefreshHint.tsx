import { type IntlShape, useIntl } from 'react-intl'
import { describeAqoError } from '../../../core/aqo/describeAqoError'
import { formatMessageTime } from '../../../core/formatMessageTime'
import { useStore } from '../../../core/store'
import { cn } from '../../../ui/cn'
import { navMessages as messages } from '../messages'
import { type ActionHint, type ProjectGroups, pinLimit } from './projectGroups'

const reasonOf = (hint: ActionHint, intl: IntlShape) =>
  typeof hint === 'string'
    ? intl.formatMessage(messages[hint], { limit: pinLimit })
    : describeAqoError(hint.text, intl)

/** A status line about the project groups: refreshing, refreshed or failed. */
export function RefreshHint({ groups: store }: { groups: ProjectGroups }) {
  const intl = useIntl()
  const { formatMessage } = intl
  const { groups, refreshing, refreshedAt, loadError, actionHint } = useStore(store)

  function describe(): [dot: string, text: string] | undefined {
    if (refreshing) return ['animate-pulse bg-background-info', formatMessage(messages.refreshing)]
    if (actionHint)
      return [
        'bg-background-danger',
        formatMessage(messages.actionFailed, { reason: reasonOf(actionHint, intl) }),
      ]
    if (refreshedAt) {
      const count = formatMessage(messages.syncedGroups, { count: groups.length })
      const time = formatMessageTime(refreshedAt / 1000, intl)
      return ['bg-background-success', `${formatMessage(messages.synced)} · ${count} · ${time}`]
    }
    // Without any groups, the list itself shows the error.
    return loadError && groups.length > 0
      ? ['bg-background-danger', describeAqoError(loadError, intl)]
      : undefined
  }

  const hint = describe()
  if (!hint) return null
  const [dot, text] = hint
  return (
    <p
      role="status"
      data-testid="nav-refresh-hint"
      className="flex gap-1.5 px-1 text-text-quiet text-xs"
    >
      <span className={cn('mt-1 size-2 shrink-0 rounded-full', dot)} />
      <span className="min-w-0 break-words">{text}</span>
    </p>
  )
}

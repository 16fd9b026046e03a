import { useState } from 'react'
import type { SessionNotification, SessionSnapshot } from '../../../core/chat/snapshot'
import { useSessionPart } from '../../../core/chat/useSessionPart'
import { groupBy } from '../../../core/groupBy'

type Notifications = SessionSnapshot['notifications']

interface Grouped {
  notifications: Notifications
  /** Notifications by tool call id. */
  groups: ReadonlyMap<string, readonly SessionNotification[]>
}

/** Adds new notifications to their groups. Unchanged groups keep their identity. */
function groupNotifications(before: Grouped, notifications: Notifications): Grouped {
  const lastPage = Math.max(0, before.notifications.length - 1)
  const known = before.notifications[lastPage] ?? []
  const goesOn = known.at(-1) === notifications[lastPage]?.[known.length - 1]
  const groups = new Map(goesOn ? before.groups : [])
  const added = goesOn
    ? notifications.slice(lastPage).flat().slice(known.length)
    : notifications.flat()
  for (const [callId, more] of groupBy(added, ({ request_id }) => request_id))
    groups.set(callId, [...(groups.get(callId) ?? []), ...more])
  return { notifications, groups }
}

const nothing: Grouped = { notifications: [], groups: new Map() }

/** Milliseconds between renders: commands may print faster than anybody can read. */
const drawingGapMs = 50

/** Returns the notifications of the current turn by tool call id. */
export function useToolNotifications(sessionId: string): Grouped['groups'] {
  const notifications = useSessionPart(
    sessionId,
    (snapshot) => snapshot?.notifications ?? nothing.notifications,
    drawingGapMs,
  )
  const [grouped, setGrouped] = useState(() => groupNotifications(nothing, notifications))
  if (grouped.notifications === notifications) return grouped.groups
  const next = groupNotifications(grouped, notifications)
  setGrouped(next)
  return next.groups
}

import type { SessionListItem } from '../../core/session/sessionList'

type SessionList = readonly SessionListItem[]

/** Selected sessions by id. Holds the whole records, since a search can hide selected sessions. */
export type Selection = ReadonlyMap<string, SessionListItem>

/** Scheduled runs can't be selected. */
export const isSelectable = ({ sessionType }: SessionListItem) => sessionType !== 'scheduled'

export function toggle(selection: Selection, session: SessionListItem): Selection {
  const next = new Map(selection)
  if (!next.delete(session.id)) next.set(session.id, session)
  return next
}

export const selectAll = (selection: Selection, sessions: SessionList): Selection =>
  new Map([...selection, ...sessions.filter(isSelectable).map((item) => [item.id, item] as const)])

export function isAllSelected(selection: Selection, sessions: SessionList): boolean {
  const selectable = sessions.filter(isSelectable)
  return selectable.length > 0 && selectable.every(({ id }) => selection.has(id))
}

/** Selected sessions in list order, followed by those that the current search hides. */
export function listSelected(selection: Selection, sessions: SessionList): SessionListItem[] {
  const listed = sessions.filter(({ id }) => selection.has(id))
  const ids = new Set(listed.map(({ id }) => id))
  return [...listed, ...[...selection.values()].filter(({ id }) => !ids.has(id))]
}

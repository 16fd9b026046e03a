import type { ColabMessage } from '../../core/aqo/conversations'

type Messages = readonly ColabMessage[]

const hasSameFields = (a: ColabMessage, b: ColabMessage) =>
  (Object.keys(a) as (keyof ColabMessage)[]).every((field) => a[field] === b[field])

/** Sorts by sequence number. Of two messages with the same number the first is kept. */
function inOrder(messages: Messages): Messages {
  const bySeq = new Map<number, ColabMessage>()
  for (const message of messages) if (!bySeq.has(message.seq)) bySeq.set(message.seq, message)
  return [...bySeq.values()].sort((a, b) => a.seq - b.seq)
}

/** Replaces the newest messages by `page`. Unchanged ones stay the same objects. */
export function mergeNewestPage(current: Messages, page: Messages): Messages {
  const [first] = page
  if (!first) return current
  const known = new Map(current.map((message) => [message.seq, message]))
  const newest = inOrder(page).map((message) => {
    const before = known.get(message.seq)
    return before && hasSameFields(before, message) ? before : message
  })
  const merged = [...current.filter(({ seq }) => seq < first.seq), ...newest]
  const isSame =
    merged.length === current.length && merged.every((message, at) => message === current[at])
  return isSame ? current : merged
}

export const mergeOlderPage = (current: Messages, page: Messages): Messages =>
  inOrder([...current, ...page])

import type { ColabMessage } from '../../core/aqo/conversations'

type Messages = readonly ColabMessage[]

export const pageSize = 50
const mostLoaded = 400

/** How many older messages may come; the rest stays with the platform. */
export const nextPageSize = (loaded: number) => Math.max(0, Math.min(pageSize, mostLoaded - loaded))

const hasSameFields = (a: ColabMessage, b: ColabMessage) =>
  (Object.keys(a) as (keyof ColabMessage)[]).every((field) => a[field] === b[field])

/** Of two messages with one number the first stays. */
function inOrder(messages: Messages): Messages {
  const bySeq = new Map<number, ColabMessage>()
  for (const message of messages) if (!bySeq.has(message.seq)) bySeq.set(message.seq, message)
  return [...bySeq.values()].sort((a, b) => a.seq - b.seq)
}

/** With the newest messages as they are now. Whatever hasn't changed stays the same object. */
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

/*
 * Turns a file's end date into a label, with the `expired` flag outranking the date.
 */
import type { IntlShape } from 'react-intl'
import type { ColabFile } from '../client/records'
import { colabFileMessages } from '../files/messages'
import { parseColabTime } from '../time/parseColabTime'
import { colabRailMessages } from './messages'

const dayMs = 86_400_000

/** How long the platform still keeps a file; empty when unknown. */
export function fileExpiryLabel(
  { expired, expire_at }: ColabFile,
  now: number,
  { formatMessage }: IntlShape,
): string {
  const end = parseColabTime(expire_at)
  if (!expired && end === undefined) return ''
  // Rounds up, so a single minute left still reads as 1 day. The zero is reached only by an
  // expired file without a readable date.
  const days = Math.ceil(((end ?? 0) - now) / dayMs)
  return expired || days <= 0
    ? formatMessage(colabFileMessages.fileExpired)
    : formatMessage(colabRailMessages.fileExpiresInDays, { days })
}

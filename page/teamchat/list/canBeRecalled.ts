import { type ColabMessage, isRecalled } from '../../core/aqo/conversations'
import { parseColabTime } from '../time/parseColabTime'
import { isMine } from './messageFacts'

const colabRecallWindowMs = 30_000

/** `now` is the platform's time. */
export function canBeRecalled(message: ColabMessage, me: string, now: number): boolean {
  const sentAt = parseColabTime(message.created_at)
  return (
    isMine(message, me) &&
    !isRecalled(message) &&
    sentAt !== undefined &&
    Math.abs(now - sentAt) <= colabRecallWindowMs
  )
}

import type { ColabMessage } from '../../core/aqo/conversations'
import { parseColabTime } from '../time/parseColabTime'
import { isFromAgent, isSystem } from './messageFacts'

/** Messages of one sender share a header when less time than this lies between them. */
const messageGroupWindowMs = 300_000

/** Whether a message continues the previous one and so needs no header. */
export function sharesHeader(message: ColabMessage, previous: ColabMessage | undefined): boolean {
  if (!previous || isSystem(previous) || message.sender_uid !== previous.sender_uid) return false
  if (isFromAgent(message)) return false
  const time = parseColabTime(message.created_at)
  const before = parseColabTime(previous.created_at)
  return time === undefined || before === undefined || time - before < messageGroupWindowMs
}

import type { IntlShape } from 'react-intl'
import type { ColabMessage } from '../../core/aqo/conversations'
import { readFileBody } from '../files/fileMessage'
import { isAgent } from '../members/members'
import { parseColabTime } from '../time/colabTime'
import { colabListMessages as messages } from './messages'

/** Messages of one sender share a header when less time than this lies between them. */
const messageGroupWindowMs = 300_000

const colabRecallWindowMs = 30_000

export const isSystem = ({ sender_kind }: ColabMessage) => sender_kind === 'system'

export const isRecalled = ({ kind, revoked_at }: ColabMessage) =>
  kind === 'revoked' || revoked_at !== ''

export const isMine = ({ sender_uid }: ColabMessage, me: string) => me !== '' && sender_uid === me

export const mentionsMe = (message: ColabMessage, me: string) =>
  !isMine(message, me) && message.mentions.split(',').some((uid) => uid.trim() === me && me !== '')

export const isFromAgent = ({ sender_kind, sender_uid }: ColabMessage) =>
  isAgent({ uid: sender_uid, bot: sender_kind === 'bot' })

/** Whether a message continues the previous one and so needs no header. */
export function followsOn(message: ColabMessage, previous: ColabMessage | undefined): boolean {
  if (!previous || isSystem(previous) || message.sender_uid !== previous.sender_uid) return false
  if (isFromAgent(message)) return false
  const time = parseColabTime(message.created_at)
  const before = parseColabTime(previous.created_at)
  return time === undefined || before === undefined || time - before < messageGroupWindowMs
}

export function canBeRecalled(message: ColabMessage, me: string, now: number): boolean {
  const sentAt = parseColabTime(message.created_at)
  return (
    isMine(message, me) &&
    !isRecalled(message) &&
    sentAt !== undefined &&
    now - sentAt <= colabRecallWindowMs
  )
}

/** Text to show when a message is quoted; for a file, its name. */
export function quoteTextOf(message: ColabMessage, { formatMessage }: IntlShape): string {
  if (message.kind !== 'file') return message.body
  const file = readFileBody(message)
  return file
    ? formatMessage(messages.attachmentQuote, { name: file.name })
    : formatMessage(messages.attachmentNoName)
}

/** Sequence number of the quoted message; 0 for none. */
export const quotedSeqOf = ({ ref_type, ref_id }: ColabMessage) =>
  ref_type === 'message' ? Number(ref_id) || 0 : 0

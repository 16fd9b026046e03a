import type { IntlShape } from 'react-intl'
import type { ColabMessage } from '../../core/aqo/conversations'
import { readFileBody } from '../files/fileMessage'
import { isAgent } from '../members/members'
import { parseColabTime } from '../time/colabTime'
import { colabListMessages as messages } from './messages'

/** Messages that follow each other within this time share a header. */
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

/** A message that goes on with the one before it needs no header of its own. */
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

/** A message in a few words, for those that quote it. */
export function quoteTextOf(message: ColabMessage, { formatMessage }: IntlShape): string {
  if (message.kind !== 'file') return message.body
  const file = readFileBody(message)
  return file
    ? formatMessage(messages.attachmentQuote, { name: file.name })
    : formatMessage(messages.attachmentNoName)
}

/** The number of the message that this one quotes; 0 for none. */
export const quotedSeqOf = ({ ref_type, ref_id }: ColabMessage) =>
  ref_type === 'message' ? Number(ref_id) || 0 : 0

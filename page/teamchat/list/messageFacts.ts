import type { IntlShape } from 'react-intl'
import type { ColabMessage } from '../../core/aqo/conversations'
import { readFileBody } from '../files/fileMessage'
import { isAgent } from '../members/members'
import { colabListMessages as messages } from './messages'

export const isSystem = ({ sender_kind }: ColabMessage) => sender_kind === 'system'

export const isMine = ({ sender_uid }: ColabMessage, me: string) => me !== '' && sender_uid === me

export const mentionsMe = (message: ColabMessage, me: string) =>
  !isMine(message, me) && message.mentions.split(',').some((uid) => uid.trim() === me && me !== '')

export const isFromAgent = ({ sender_kind, sender_uid }: ColabMessage) =>
  isAgent({ uid: sender_uid, bot: sender_kind === 'bot' })

/** Text to show when a message is quoted; for a file, its name. */
export function quoteTextOf(
  message: Pick<ColabMessage, 'kind' | 'body'>,
  { formatMessage }: IntlShape,
): string {
  if (message.kind !== 'file') return message.body
  const file = readFileBody(message)
  return file
    ? formatMessage(messages.attachmentQuote, { name: file.name })
    : formatMessage(messages.attachmentNoName)
}

/** Text that a message quotes; empty when unknown. `quoted` is missing while it isn't loaded. */
export function quotedTextOf(
  { ref_body }: Pick<ColabMessage, 'ref_body'>,
  quoted: ColabMessage | undefined,
  intl: IntlShape,
): string {
  // The platform quotes a file by its technical data, the body of the file's message.
  const isFile = quoted?.kind !== 'text' && (readFileBody({ body: ref_body })?.size ?? 0) > 0
  if (isFile) return quoteTextOf({ kind: 'file', body: ref_body }, intl)
  return ref_body || (quoted ? quoteTextOf(quoted, intl) : '')
}

/** Sequence number of the quoted message; 0 for none. */
export const quotedSeqOf = ({ ref_type, ref_id }: ColabMessage) =>
  ref_type === 'message' ? Number(ref_id) || 0 : 0

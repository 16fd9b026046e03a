import { memo } from 'react'
import { useIntl } from 'react-intl'
import { MarkdownContent } from '../../chat/markdown/MarkdownContent'
import { type ColabMessage, isRecalled } from '../../core/aqo/conversations'
import { cn } from '../../ui/cn'
import { FileCard, type FileFacts } from '../files/FileCard'
import { ColabAvatar } from '../members/ColabAvatar'
import type { Person } from '../members/members'
import { formatColabTime } from '../time/formatColabTime'
import { CollapsibleMessageBody } from './CollapsibleMessageBody'
import { MessageTools } from './MessageTools'
import { isFromAgent, isSystem } from './messageFacts'
import { colabListMessages as messages } from './messages'
import { QuoteBox } from './QuoteBox'
import { ReadReceipt } from './ReadReceipt'
import { SystemEventRow } from './SystemEventRow'
import type { MessageActions } from './useMessageActions'

export interface MessageRowProps extends FileFacts {
  message: ColabMessage
  name: string
  person?: Person
  /** Names that can be mentioned in the group. */
  names: readonly string[]
  /** Renders the row again after midnight, as its header says "Today" or "Yesterday". */
  today: string
  isMine: boolean
  mentionsMe: boolean
  /** Needs no header, as it continues the previous message. */
  followsOn: boolean
  canRecall: boolean
  isExpanded: boolean
  /** True for a moment after the reader has jumped to the message. */
  isHighlighted: boolean
  quotedWho?: string
  quotedText?: string
  /** Number of other members who have read the message; undefined to show no receipt. */
  readCount?: number
  otherCount: number
  actions: MessageActions
}

/** Memoized, so its props must keep their identity while nothing changes. */
export const ColabMessageRow = memo(function ColabMessageRow(props: MessageRowProps) {
  const { message, isExpanded, isHighlighted, actions } = props
  return (
    <li
      data-seq={message.seq}
      className={cn(
        'rounded-lg px-4 transition-colors duration-300',
        props.followsOn ? 'pt-1' : 'pt-3.5',
        isHighlighted && 'bg-background-info/15',
      )}
    >
      {isSystem(message) ? (
        <SystemEventRow
          message={message}
          isExpanded={isExpanded}
          onToggle={() => actions.toggle(message.seq)}
        />
      ) : (
        <PersonMessage {...props} />
      )}
    </li>
  )
})

function PersonMessage(props: MessageRowProps) {
  const { message, name, person, isMine, followsOn, readCount, otherCount } = props
  const intl = useIntl()
  const { seq, sender_uid, via, created_at } = message
  const gone = isRecalled(message)
  return (
    <div className={cn('group relative flex gap-2.5', isMine && 'flex-row-reverse')}>
      {followsOn ? (
        <span className="w-7 shrink-0" />
      ) : (
        <ColabAvatar uid={sender_uid} name={name} member={person} />
      )}
      <div
        className={cn('flex min-w-0 max-w-[78%] flex-col', isMine ? 'items-end' : 'items-start')}
      >
        {!followsOn && (
          <p className="mb-1 flex items-center gap-1.5 text-text-quiet text-xs">
            <span className="font-medium text-text-primary">{name}</span>
            {via === 'qem' && (
              <span
                title={intl.formatMessage(messages.viaQem)}
                className="rounded-sm bg-background-info/15 px-1 font-medium text-[10px] text-text-info"
              >
                QEM
              </span>
            )}
            <time>{formatColabTime(created_at, Date.now(), intl)}</time>
          </p>
        )}
        {gone ? (
          <p className="text-text-quiet text-xs italic">
            {intl.formatMessage(messages.recalledMessage, { name })}
          </p>
        ) : (
          <MessageContent {...props} />
        )}
        {!gone && readCount !== undefined && (
          <ReadReceipt seq={seq} read={readCount} total={otherCount} />
        )}
      </div>
      {!gone && <MessageTools {...props} />}
    </div>
  )
}

function MessageContent(props: MessageRowProps) {
  const { message, isMine, mentionsMe, isExpanded, names, quotedText, actions } = props
  const { formatMessage, formatNumber } = useIntl()
  const { seq, body, conversation_id, kind } = message
  if (kind === 'file') {
    return (
      <FileCard
        conversation={conversation_id}
        seq={seq}
        body={body}
        fileState={props.fileState}
        serverPreview={props.serverPreview}
        previewFailure={props.previewFailure}
        localPreview={props.localPreview}
        localMissing={props.localMissing}
        onShow={actions.showPicture}
      />
    )
  }
  return (
    <div
      className={cn(
        'rounded-2xl px-3.5 py-2 text-sm',
        isMine ? 'rounded-tr-sm bg-background-info/15' : 'rounded-tl-sm bg-background-secondary',
        mentionsMe && 'ring-1 ring-ring-info',
      )}
    >
      {mentionsMe && (
        <p className="mb-0.5 font-medium text-text-info text-xs">
          {formatMessage(messages.mentionedYou)}
        </p>
      )}
      {quotedText !== undefined && (
        <QuoteBox
          who={props.quotedWho ?? ''}
          text={quotedText}
          onJump={() => actions.jumpToQuoted(message)}
        />
      )}
      <CollapsibleMessageBody
        expanded={isExpanded}
        onToggle={() => actions.toggle(seq)}
        moreLabel={formatMessage(messages.expandMore, { chars: formatNumber(body.length) })}
        lessLabel={formatMessage(messages.showLess)}
        measureKey={`${seq}:${body.length}`}
      >
        <MarkdownContent content={body} mentionNames={names} isTyped={!isFromAgent(message)} />
      </CollapsibleMessageBody>
    </div>
  )
}

import './messages.css'
import { type RefObject, useCallback, useMemo } from 'react'
import { useIntl } from 'react-intl'
import { type ColabMessage, isRecalled } from '../../core/aqo/conversations'
import { useEverySecond } from '../../core/hooks/useEverySecond'
import { useToday } from '../../core/hooks/useToday'
import { Button } from '../../ui/Button'
import { messageKey } from '../client/messageKey'
import type { Colab } from '../client/useColab'
import { nameOf } from '../members/members'
import { usePeople } from '../members/usePeople'
import { ColabMessageRow } from './ColabMessageRow'
import { canBeRecalled } from './canBeRecalled'
import { isMine, mentionsMe, quotedSeqOf, quotedTextOf } from './messageFacts'
import { colabListMessages as messages } from './messages'
import { sharesHeader } from './sharesHeader'
import { splitReadMembers } from './splitReadMembers'
import type { MessageActions } from './useMessageActions'
import { useSpokenMessages } from './useSpokenMessages'

interface Props {
  colab: Colab
  contentRef: RefObject<HTMLDivElement | null>
  /** Sequence numbers of the long messages that the reader has expanded. */
  expanded: ReadonlySet<number>
  highlighted?: number
  onLoadEarlier: () => void
  actions: MessageActions
}

/** The loaded messages of the open group. */
export function ColabMessageList(props: Props) {
  const { colab, contentRef, expanded, highlighted, actions } = props
  const { messages: list, members, me, activeId, fileStates } = colab
  const intl = useIntl()
  const { formatMessage } = intl
  const people = usePeople(members)
  const names = useMemo(() => people.map(({ name }) => name), [people])
  const now = Date.now() - colab.clockLead
  // The button to recall a message goes when its time is up.
  useEverySecond(list.slice(-10).some((message) => canBeRecalled(message, me, now)))
  const today = useToday()
  const findName = useCallback((uid: string) => nameOf(uid, people), [people])
  useSpokenMessages(list, me, findName)
  const others = members.filter(({ uid }) => uid !== me).length
  const bySeq = useMemo(() => new Map(list.map((message) => [message.seq, message])), [list])

  function describeQuote(message: ColabMessage) {
    const seq = quotedSeqOf(message)
    if (seq <= 0) return undefined
    const quoted = bySeq.get(seq)
    const who = message.ref_who || quoted?.sender_uid
    return {
      quotedWho:
        who === '系统' ? who : who ? nameOf(who, people) : formatMessage(messages.earlierMessage),
      quotedText: quotedTextOf(message, quoted, intl) || formatMessage(messages.quoteSeq, { seq }),
    }
  }

  function describeFile({ kind, seq }: ColabMessage) {
    if (kind !== 'file') return undefined
    const key = messageKey(activeId, seq)
    return {
      fileState: fileStates[key],
      serverPreview: colab.previews[key],
      previewFailure: colab.previewFailed[key],
      localPreview: colab.localPreviews[key],
      localMissing: colab.localMissing[key],
    }
  }

  return (
    <div ref={contentRef} className="pb-4">
      {list.length > 0 && (
        <p className="flex items-center justify-center gap-2 pt-3 text-text-quiet text-xs">
          {colab.hasEarlier && (
            <Button variant="ghost" size="xs" onClick={props.onLoadEarlier} className="text-xs">
              {formatMessage(messages.loadEarlier)}
            </Button>
          )}
          <span>
            {formatMessage(messages.shownCount, { count: list.length })}
            {colab.loadCapped && ` · ${formatMessage(messages.loadCapped)}`}
          </span>
        </p>
      )}
      <ol>
        {list.map((message, index) => {
          const { seq, sender_uid } = message
          const mine = isMine(message, me)
          return (
            <ColabMessageRow
              key={seq}
              message={message}
              name={nameOf(sender_uid, people)}
              person={people.find(({ uid }) => uid === sender_uid)}
              names={names}
              today={today}
              isMine={mine}
              mentionsMe={mentionsMe(message, me)}
              followsOn={sharesHeader(message, list[index - 1])}
              canRecall={canBeRecalled(message, me, now)}
              isExpanded={expanded.has(seq)}
              isHighlighted={highlighted === seq}
              readCount={
                mine && others > 0 && !isRecalled(message)
                  ? splitReadMembers(members, me, seq).read.length
                  : undefined
              }
              otherCount={others}
              actions={actions}
              {...describeQuote(message)}
              {...describeFile(message)}
            />
          )
        })}
      </ol>
    </div>
  )
}

import { Popover } from 'radix-ui'
import { useIntl } from 'react-intl'
import { useStore } from '../../core/store'
import { cn } from '../../ui/cn'
import { useReturnFocus } from '../../ui/useReturnFocus'
import { colab } from '../client/colab'
import type { ColabMember } from '../client/records'
import { colabListMessages as messages } from './messages'
import { splitReadMembers } from './splitReadMembers'

interface Props {
  seq: number
  read: number
  /** Number of members besides the user. */
  total: number
}

/** How many members have read the user's message. A click lists them by name. */
export function ReadReceipt({ seq, read, total }: Props) {
  const { formatMessage } = useIntl()
  const returnFocus = useReturnFocus()
  return (
    <Popover.Root>
      <Popover.Trigger
        title={formatMessage(messages.readDetailTip)}
        className={cn(
          'mt-0.5 cursor-pointer rounded-sm text-[11px] hover:underline',
          read === total ? 'text-text-info' : 'text-text-quiet',
        )}
      >
        {read > 0
          ? formatMessage(messages.readProgress, { read, total })
          : formatMessage(messages.readUnreadOnly, { total })}
      </Popover.Trigger>
      <Popover.Portal>
        <Popover.Content
          align="end"
          sideOffset={4}
          collisionPadding={12}
          {...returnFocus}
          className="popup thin-scrollbar z-50 max-h-72 w-56 space-y-2 overflow-y-auto rounded-lg border border-border-primary bg-background-primary p-3 text-xs shadow-lg outline-none"
        >
          <Readers seq={seq} />
        </Popover.Content>
      </Popover.Portal>
    </Popover.Root>
  )
}

function Readers({ seq }: { seq: number }) {
  const { formatMessage } = useIntl()
  const { members } = useStore(colab.details)
  const { me } = useStore(colab)
  const { read, unread } = splitReadMembers(members, me, seq)
  if (read.length + unread.length === 0) return <p>{formatMessage(messages.readNobodyInGroup)}</p>
  const section = (title: string, people: readonly ColabMember[]) => (
    <section>
      <h4 className="mb-1 font-medium text-text-quiet">{title}</h4>
      <p className="break-words">{people.map(({ name }) => name).join(', ') || '—'}</p>
    </section>
  )
  return (
    <>
      {section(formatMessage(messages.readSection, { count: read.length }), read)}
      {section(formatMessage(messages.unreadSection, { count: unread.length }), unread)}
    </>
  )
}

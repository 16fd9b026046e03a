import { useEffect, useRef } from 'react'
import { useIntl } from 'react-intl'
import { cn } from '../../ui/cn'
import type { ColabMember } from '../client/records'
import { ColabAvatar } from '../members/ColabAvatar'
import { colabComposerMessages as messages } from './messages'

interface Props {
  /** Element id of the list. Its options append their index to it. */
  id: string
  candidates: readonly ColabMember[]
  selected: number
  onChoose: (member: ColabMember) => void
}

/** Members whom the user can mention, in a popup above the text box. */
export function MemberMentionList({ id, candidates, selected, onChoose }: Props) {
  const { formatMessage } = useIntl()
  const list = useRef<HTMLDivElement>(null)
  useEffect(() => {
    list.current?.querySelector('[aria-selected=true]')?.scrollIntoView({ block: 'nearest' })
  }, [selected])
  return (
    <div
      data-side="top"
      className="popup absolute bottom-full left-0 z-40 mb-2 w-72 max-w-full overflow-hidden rounded-xl border border-border-primary bg-background-primary text-sm shadow-lg"
    >
      <p role="status" className="flex justify-between px-3 pt-2 pb-1 text-text-quiet text-xs">
        <span>
          {formatMessage(candidates.length > 0 ? messages.mentionTitle : messages.mentionEmpty)}
        </span>
        {candidates.length > 0 &&
          formatMessage(messages.mentionCount, { count: candidates.length })}
      </p>
      <div
        ref={list}
        id={id}
        role="listbox"
        aria-label={formatMessage(messages.mentionTitle)}
        className="thin-scrollbar max-h-60 overflow-y-auto p-1 pt-0"
      >
        {candidates.map((member, index) => (
          <button
            key={member.uid}
            type="button"
            id={`${id}-${index}`}
            role="option"
            aria-selected={index === selected}
            tabIndex={-1}
            // Keeps the focus in the text box.
            onMouseDown={(event) => event.preventDefault()}
            onClick={() => onChoose(member)}
            className={cn(
              'flex w-full cursor-pointer items-center gap-2 rounded-lg px-2 py-1.5 text-left hover:bg-background-secondary/60',
              index === selected && 'bg-background-secondary',
            )}
          >
            <ColabAvatar uid={member.uid} name={member.name} member={member} size={22} />
            <span className="truncate">{member.name}</span>
            <span className="ml-auto truncate text-text-quiet text-xs">{member.role_label}</span>
          </button>
        ))}
      </div>
    </div>
  )
}

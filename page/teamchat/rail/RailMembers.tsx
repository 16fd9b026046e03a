/*
 * Lists a group's members in sorted order, with a button below for inviting another. Each row
 * shows avatar, name, role and a presence dot; an agent's row has a badge in place of the role and
 * no dot. Sorting happens at render time on a copy, so the caller's array keeps its order. Opening
 * the invitation is left to the parent.
 */
import { Plus } from 'lucide-react'
import { useIntl } from 'react-intl'
import { cn } from '../../ui/cn'
import type { ColabMember } from '../client/records'
import { ColabAvatar } from '../members/ColabAvatar'
import { isAgent } from '../members/members'
import { sortColabMembers } from '../members/sortColabMembers'
import { RailMembersSkeleton } from '../skeletons/skeletons'
import { memberRoleLine } from './memberRoleLine'
import { colabRailMessages as messages } from './messages'
import { presenceLabel } from './presenceLabel'

interface Props {
  members: readonly ColabMember[]
  /**
   * Matters only while `members` is empty. A reload with members at hand keeps the list on screen
   * instead of flashing a skeleton.
   */
  loading: boolean
  onInvite: () => void
}

export function RailMembers({ members, loading, onInvite }: Props) {
  const { formatMessage } = useIntl()
  // Both early returns leave out the invitation button too, so it appears only once there is at
  // least one member.
  if (members.length === 0) {
    if (loading) return <RailMembersSkeleton />
    return <p className="text-text-quiet text-xs">{formatMessage(messages.noMembers)}</p>
  }
  // The uid is the key, so it must be unique within the group. It keeps each row with its member
  // when the sort order changes.
  return (
    <>
      <ul className="space-y-0.5">
        {sortColabMembers(members).map((member) => (
          <MemberRow key={member.uid} member={member} />
        ))}
      </ul>
      <button
        type="button"
        data-testid="rail-invite-member"
        onClick={onInvite}
        className="mt-1 flex h-7 w-full cursor-pointer items-center gap-2 rounded-md px-1 text-text-quiet text-xs hover:bg-background-secondary hover:text-text-primary"
      >
        <Plus aria-hidden="true" className="mx-0.5 size-4" />
        {formatMessage(messages.inviteMember)}
      </button>
    </>
  )
}

/**
 * Shows one member on a single line: the name takes at most 60% of the width, and the role is cut
 * short in what remains.
 */
function MemberRow({ member }: { member: ColabMember }) {
  const intl = useIntl()
  const { uid, name, qem_online } = member
  // The owner's label is translated here and passed in as text. The result is also the tooltip,
  // since the visible line may be truncated.
  const roleLine = memberRoleLine(member, intl.formatMessage(messages.roleOwner))
  const presence = presenceLabel(member, intl)
  // Matches by the `bot` flag or by the agent's fixed id, the same test that makes `ColabAvatar`
  // draw the logo. An agent gets an empty box where others have the dot.
  const isPersona = isAgent(member)
  return (
    <li data-testid={`member-${uid}`} className="flex h-7 items-center gap-2 px-1 text-xs">
      <ColabAvatar
        uid={uid}
        name={name}
        member={member}
        size={20}
        className={cn(isPersona && 'ring-1 ring-ring-info')}
      />
      <span className="max-w-[60%] shrink-0 truncate" title={name}>
        {name}
      </span>
      {isPersona ? (
        <span
          data-testid="member-qem-badge"
          title={intl.formatMessage(messages.qemBotTagTip)}
          className="rounded-sm bg-background-info/15 px-1 font-medium text-[10px] text-text-info"
        >
          QEM
        </span>
      ) : (
        <span title={roleLine} className="min-w-0 truncate text-text-quiet">
          {roleLine}
        </span>
      )}
      {isPersona ? (
        <span className="ml-auto size-2 shrink-0" />
      ) : (
        <span
          role="img"
          title={presence}
          aria-label={presence}
          className={cn(
            'ml-auto size-2 shrink-0 rounded-full',
            qem_online ? 'bg-background-success' : 'border border-border-tertiary',
          )}
        />
      )}
    </li>
  )
}

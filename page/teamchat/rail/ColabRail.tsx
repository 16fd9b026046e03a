/*
 * Lays out the side panel of a group that has a deal: members, tasks and files in a scrolling
 * area, with two buttons fixed below it. A group without a deal gets a line of text instead, and
 * none of the panel's state exists. The panel owns the invitation dialog: the member list asks for
 * it to open, and the invitation's state lives here rather than in the dialog, so it outlasts
 * closing.
 */
import { Sparkles } from 'lucide-react'
import { useState } from 'react'
import { useIntl } from 'react-intl'
import { buildAqoCrmUrl } from '../../core/aqo/crmUrl'
import type { ColabLead } from '../../core/aqo/leads'
import { Button } from '../../ui/Button'
import type { FileStates } from '../client/downloads'
import type { ColabAssignment, ColabFile, ColabMember } from '../client/records'
import { InviteDialog } from './invite/InviteDialog'
import { type InvitationActions, useInvitation } from './invite/useInvitation'
import { colabRailMessages as messages } from './messages'
import { type RailFileActions, RailFiles } from './RailFiles'
import { RailMembers } from './RailMembers'
import { RailSection } from './RailSection'
import { RailTodos } from './RailTodos'

/**
 * Includes the callbacks for files and invitations, so that the whole object can be handed on to
 * `RailFiles` and `useInvitation`.
 */
export interface ColabRailProps extends RailFileActions, InvitationActions {
  loading: boolean
  /**
   * While this is null, the deal's link is built with an empty customer id.
   */
  lead: ColabLead | null
  members: readonly ColabMember[]
  follows: readonly ColabAssignment[]
  files: readonly ColabFile[]
  convId: string
  /** Id of the group's deal; empty for a group without one. */
  leadId: string
  /**
   * Keyed by `messageKey(convId, seq)`, as `previews` is, so entries of several groups can lie
   * side by side.
   */
  fileStates: FileStates
  previews: Readonly<Record<string, string>>
  onAskQem: () => void
}

/** Panel beside a group's messages, with its members, tasks and files. */
export function ColabRail(props: ColabRailProps) {
  const { formatMessage } = useIntl()
  // The key ties the panel's state to one conversation. Without it, React would keep an open
  // dialog and its invitation when the user switches to another group.
  if (props.leadId) return <Rail key={props.convId} {...props} />
  return (
    <p className="m-auto px-6 text-center text-text-quiet text-xs">
      {formatMessage(messages.railEmpty)}
    </p>
  )
}

/** Remounted for each group, which closes the dialog for an invitation to the last one. */
function Rail(props: ColabRailProps) {
  const { members, loading, lead, leadId, follows, onAskQem } = props
  const { formatMessage } = useIntl()
  const [isInviting, setIsInviting] = useState(false)
  // `props` serves as the invitation's actions here. The last argument lets the hook close the
  // dialog.
  const invitation = useInvitation(props.convId, props, () => setIsInviting(false))

  // Errors of an earlier attempt outlive the closed dialog, so they are dropped before it opens
  // again.
  function invite() {
    invitation.forgetErrors()
    setIsInviting(true)
  }
  // The id comes from `leadId`, not from `lead`, so the button works before the lead has arrived.
  const openDeal = () =>
    void hostBridge.openExternal(
      buildAqoCrmUrl({ id: leadId, customer_id: lead?.customer_id ?? '' }),
    )

  // The member section has an empty title and no header. `min-h-0` lets the upper area shrink
  // below its content and scroll, which keeps the footer in view.
  return (
    <>
      <div className="min-h-0 flex-1 divide-y divide-border-primary overflow-y-auto [scrollbar-width:none]">
        <RailSection title="" hideHeader>
          <RailMembers members={members} loading={loading} onInvite={invite} />
        </RailSection>
        <RailTodos follows={follows} members={members} leadId={leadId} loading={loading} />
        <RailFiles {...props} />
      </div>
      <footer className="flex gap-2 border-border-primary border-t px-3 py-2.5">
        <Button
          variant="outline"
          size="sm"
          title={formatMessage(messages.openDealInAqoTip)}
          onClick={openDeal}
          className="min-w-0 flex-auto px-2 text-xs"
        >
          <span className="truncate">{formatMessage(messages.openInAqoArrow)}</span>
        </Button>
        <Button
          size="sm"
          data-testid="rail-ask-qem"
          title={formatMessage(messages.askQemAboutProjectTip)}
          onClick={onAskQem}
          className="min-w-0 flex-auto px-2 text-xs"
        >
          <Sparkles className="size-3.5" />
          <span className="truncate">{formatMessage(messages.askQemShort)}</span>
        </Button>
      </footer>
      <InviteDialog
        isOpen={isInviting}
        onClose={() => setIsInviting(false)}
        invitation={invitation}
      />
    </>
  )
}

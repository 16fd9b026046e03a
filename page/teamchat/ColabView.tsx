import { useIntl } from 'react-intl'
import type { ColabMessage } from '../core/aqo/conversations'
import { useStableCallback } from '../core/hooks/useStableCallback'
import { useWindowButtons } from '../shell/layout/useWindowButtons'
import { useNavigation } from '../shell/navigation/viewNavigator'
import { useNavigationContext } from '../shell/sidebar/NavigationProvider'
import { cn } from '../ui/cn'
import { ErrorText } from '../ui/ErrorText'
import { colab as client } from './client/colab'
import { describeFailure } from './client/failure'
import { fetchCaptcha } from './client/imTools'
import { useColab } from './client/useColab'
import { describeForAgent } from './describeForAgent'
import { GroupHeader } from './GroupHeader'
import { GroupTalk } from './GroupTalk'
import { colabMessages as messages } from './messages'
import { RailPanel } from './rail/RailPanel'
import { StageStrip } from './StageStrip'
import { useOpenGroup } from './useOpenGroup'

/** Screen of the team chat: the open group's messages beside its members, files and tasks. */
export function ColabView() {
  const colab = useColab()
  const intl = useIntl()
  const setView = useNavigation()
  const { activeId, activeLeadId, error } = colab

  useOpenGroup(activeId)

  const ask = useStableCallback((message?: ColabMessage) => {
    const msg = describeForAgent(colab, message, intl)
    setView('pair', { initialMessage: { msg, images: [] }, noAutoSubmit: true })
  })

  const isSignedOut = colab.isSignedIn === false && activeId !== ''
  const notice = isSignedOut
    ? intl.formatMessage(messages.notSignedIn)
    : error !== undefined && describeFailure(error, intl)

  return (
    <div className="flex h-full">
      <section className="flex min-w-0 flex-1 flex-col">
        <header className={cn('flex h-12 shrink-0 items-center', useControlsPadding())}>
          <GroupHeader group={colab.active} />
        </header>
        {colab.stageMeta ? (
          <StageStrip
            stage={colab.stageMeta}
            lastFollowUp={colab.lastFollowUp}
            lead={colab.lead}
            leadId={activeLeadId}
          />
        ) : (
          // Keeps the place of the strip, so that the messages don't move when it appears.
          colab.leadLoading && <div className="h-9 shrink-0 border-border-primary border-b" />
        )}
        {notice && (
          <ErrorText className="shrink-0 bg-background-danger/10 px-4 py-2">{notice}</ErrorText>
        )}
        <GroupTalk key={activeId} colab={colab} onAsk={ask} />
      </section>
      <RailPanel
        {...colab}
        loading={colab.railLoading || colab.leadLoading}
        convId={activeId}
        leadId={activeLeadId}
        onLoadPreview={loadPreview}
        onDownloadFile={downloadFile}
        onRevealFile={revealFile}
        onAskQem={() => ask()}
        inviteSend={client.inviteSend}
        inviteConfirm={client.inviteConfirm}
        fetchCaptcha={fetchCaptcha}
      />
    </div>
  )
}

const openId = () => client.get().activeId
const loadPreview = (seq: number, mime: string, size: number) =>
  client.previews.ensurePreview(openId(), seq, mime, size)
const downloadFile = (seq: number, name: string) =>
  void client.downloads.downloadFile(openId(), seq, name)
const revealFile = (seq: number, name: string) =>
  void client.downloads.revealFile(openId(), seq, name)

/** Keeps the group's name clear of the window's controls, which lie over both ends of the header. */
function useControlsPadding(): string {
  const { isNavExpanded } = useNavigationContext()
  const hasWindowButtons = useWindowButtons()
  const left = isNavExpanded ? 'pl-2' : hasWindowButtons ? 'pl-44' : 'pl-24'
  return cn(left, 'pr-40')
}

import { LoaderCircle } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import { type MessageDescriptor, useIntl } from 'react-intl'
import { useRepeated } from '../../../core/useRepeated'
import { BackButton } from '../../../shell/navigation/BackButton'
import { PageShell } from '../../../ui/PageShell'
import { ScrollArea } from '../../../ui/ScrollArea'
import { showErrorToast, showSuccessToast } from '../../../ui/toasts/showToast'
import { ErrorBox } from '../ErrorBox'
import { ScheduleEditor } from '../ScheduleEditor'
import { refreshMs, type Schedules } from '../useScheduleList'
import { scheduleDetailViewMessages as messages } from './messages'
import { RecentSessions } from './RecentSessions'
import { ScheduleActions } from './ScheduleActions'
import { ScheduleInformation } from './ScheduleInformation'
import { useScheduleSessions } from './useScheduleSessions'

interface Props {
  scheduleId: string
  schedules: Schedules
  onNavigateBack: () => void
}

/** One schedule with its latest runs, and all that can be done with it. */
export function ScheduleDetailView({ scheduleId, schedules, onNavigateBack }: Props) {
  const { formatMessage } = useIntl()
  const { jobs, load } = schedules
  const job = jobs?.find(({ id }) => id === scheduleId)
  const runs = useScheduleSessions(scheduleId, jobs)
  const [isEditing, setIsEditing] = useState(false)
  useRepeated(load, refreshMs)

  const jobError =
    schedules.error ?? (jobs && !job ? formatMessage(messages.scheduleNotFoundError) : undefined)
  const withPrefix = (error?: string) => error && formatMessage(messages.errorPrefix, { error })

  return (
    <PageShell>
      <header className="mx-auto flex w-full max-w-6xl flex-col items-start px-8 pt-6 pb-4">
        <BackButton autoFocus variant="ghost" className="-ml-4 mb-2" onClick={onNavigateBack} />
        <h1 className="font-medium text-3xl">{formatMessage(messages.scheduleDetails)}</h1>
        <p className="mt-2 text-sm text-text-quiet [overflow-wrap:anywhere]">
          {formatMessage(messages.viewingScheduleId, { id: scheduleId })}
        </p>
      </header>
      <ScrollArea className="min-h-0 flex-1">
        <div className="mx-auto flex max-w-6xl flex-col gap-8 px-8 pb-16 text-sm">
          <Section title={messages.scheduleInformation}>
            <ErrorBox error={withPrefix(jobError)} />
            {job && <ScheduleInformation job={job} />}
            {!job && !jobError && <Loading text={messages.loadingSchedule} />}
          </Section>
          <Section title={messages.actions}>
            <ScheduleActions
              scheduleId={scheduleId}
              job={job}
              reload={load}
              onEdit={() => setIsEditing(true)}
            />
          </Section>
          <Section title={messages.recentSessions}>
            <ErrorBox error={withPrefix(runs.error)} />
            {runs.sessions && <RecentSessions sessions={runs.sessions} />}
            {!runs.sessions && !runs.error && <Loading text={messages.loadingSessions} />}
          </Section>
        </div>
      </ScrollArea>
      <ScheduleEditor
        isOpen={isEditing && !!job}
        schedule={job}
        onClose={() => setIsEditing(false)}
        reload={load}
        onUpdated={(id) =>
          showSuccessToast({
            title: formatMessage(messages.scheduleUpdated),
            msg: formatMessage(messages.updatedMsg, { id }),
          })
        }
        onFailure={(msg) =>
          showErrorToast({ title: formatMessage(messages.updateScheduleError), msg })
        }
      />
    </PageShell>
  )
}

function Section({ title, children }: { title: MessageDescriptor; children: ReactNode }) {
  const { formatMessage } = useIntl()
  return (
    <section className="flex flex-col gap-3">
      <h2 className="font-medium text-lg">{formatMessage(title)}</h2>
      {children}
    </section>
  )
}

function Loading({ text }: { text: MessageDescriptor }) {
  const { formatMessage } = useIntl()
  return (
    <p role="status" className="flex items-center gap-2 text-text-quiet">
      <LoaderCircle className="size-4 animate-spin" />
      {formatMessage(text)}
    </p>
  )
}

import { CalendarClock, LoaderCircle } from 'lucide-react'
import { useDeferredValue, useEffect, useEffectEvent, useState } from 'react'
import { useIntl } from 'react-intl'
import type { ScheduledJob } from '../../../../protocol/records/schedules'
import { getErrorMessage } from '../../../core/errors'
import { useStableCallback } from '../../../core/hooks/useStableCallback'
import { isWindowOnSite } from '../../../core/session/platformMode'
import { EmptyState } from '../../../ui/EmptyState'
import { PageContent, PageShell } from '../../../ui/PageShell'
import { planNextFocus } from '../../../ui/takeOverFocus'
import { showSuccessToast } from '../../../ui/toasts/showToast'
import { ScheduleEditor } from '../dialog/ScheduleEditor'
import { ErrorBox } from '../ErrorBox'
import { deleteSchedule } from '../schedulesClient'
import { type JobTexts, useJobActions } from '../useJobActions'
import type { Schedules } from '../useScheduleList'
import { useScheduleRefresh } from '../useScheduleRefresh'
import { schedulesViewMessages as messages } from './messages'
import { RemovalQuestion } from './RemovalQuestion'
import { type CardAction, findScheduleCard, ScheduleCard } from './ScheduleCard'
import { SchedulerHeader } from './SchedulerHeader'

const texts: JobTexts = {
  titles: {
    pause: messages.schedulePaused,
    unpause: messages.scheduleUnpaused,
    kill: messages.jobKilled,
    inspect: messages.jobInspection,
  },
  failures: {
    pause: messages.pauseError,
    unpause: messages.unpauseError,
    kill: messages.killError,
    inspect: messages.inspectError,
  },
  paused: messages.schedulePausedMsg,
  unpaused: messages.scheduleUnpausedMsg,
  noInspection: messages.inspectNoInfo,
}

/** Cards that fill a tall window. */
const firstCards = 20

interface Props {
  schedules: Schedules
  /** Id of the schedule whose details the user has just left. */
  lastOpenedId?: string
  onOpen: (scheduleId: string) => void
  pendingScheduleDeepLink?: string
  onDeepLinkTaken: () => void
}

export function ScheduleList(props: Props) {
  const { schedules, lastOpenedId, onOpen, pendingScheduleDeepLink, onDeepLinkTaken } = props
  const { jobs, error, setError, load } = schedules
  const { formatMessage } = useIntl()
  const { act, busyIds, whileBusy } = useJobActions(texts, load, setError)
  const [editor, setEditor] = useState<{ schedule?: ScheduledJob; link?: string }>()
  const [removed, setRemoved] = useState<ScheduledJob>()

  // Once the list has loaded, the first cards appear at once. React renders the others in the
  // background, so that they don't block the window.
  const cardCount = Math.max(firstCards, useDeferredValue(jobs?.length ?? 0))

  useScheduleRefresh(load, { isPaused: busyIds.length > 0 })

  const returnToCard = useEffectEvent(() => {
    if (lastOpenedId) findScheduleCard(lastOpenedId)?.querySelector('button')?.focus()
  })
  useEffect(() => returnToCard(), [])

  const followLink = useEffectEvent((link: string) => {
    setEditor({ link })
    onDeepLinkTaken()
  })
  useEffect(() => {
    if (pendingScheduleDeepLink) followLink(pendingScheduleDeepLink)
  }, [pendingScheduleDeepLink])

  const remove = (id: string) =>
    whileBusy(id, async () => {
      const moveFocus = planNextFocus(findScheduleCard(id))
      try {
        await deleteSchedule(id)
        await load()
        moveFocus()
      } catch (error) {
        setError(getErrorMessage(error))
      }
    })

  const onAction = useStableCallback((action: CardAction, job: ScheduledJob) => {
    if (action === 'open') onOpen(job.id)
    else if (action === 'edit') setEditor({ schedule: job })
    else if (action === 'delete') setRemoved(job)
    else void act(action, job.id)
  })

  return (
    <PageShell>
      <SchedulerHeader onRefresh={load} onCreate={() => setEditor({})} />
      <PageContent>
        <div className="flex flex-col gap-3">
          {isWindowOnSite() && (
            <p className="rounded-md border border-border-warning bg-background-warning/10 p-3 text-sm">
              {formatMessage(messages.hoxModeBanner)}
            </p>
          )}
          <ErrorBox error={error && formatMessage(messages.errorPrefix, { error })} />
          {!jobs && !error && <LoaderCircle className="mx-auto my-16 size-6 animate-spin" />}
          {jobs?.length === 0 && !error && (
            <EmptyState icon={<CalendarClock />} title={formatMessage(messages.noSchedules)} />
          )}
          {jobs?.slice(0, cardCount).map((job) => (
            <ScheduleCard
              key={job.id}
              job={job}
              actionInProgress={busyIds.includes(job.id)}
              onAction={onAction}
            />
          ))}
        </div>
      </PageContent>
      <ScheduleEditor
        isOpen={!!editor}
        schedule={editor?.schedule}
        initialDeepLink={editor?.link}
        onClose={() => setEditor(undefined)}
        reload={load}
        onUpdated={(id) =>
          showSuccessToast({
            title: formatMessage(messages.scheduleUpdated),
            msg: formatMessage(messages.scheduleUpdatedMsg, { id }),
          })
        }
      />
      <RemovalQuestion
        schedule={removed}
        onConfirm={remove}
        onClose={() => setRemoved(undefined)}
      />
    </PageShell>
  )
}

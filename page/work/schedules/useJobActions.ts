import { useState } from 'react'
import { type MessageDescriptor, useIntl } from 'react-intl'
import type { RunningJobInfo } from '../../../protocol/records/schedules'
import { getErrorMessage } from '../../core/errors'
import { showErrorToast, showSuccessToast } from '../../ui/toasts/showToast'
import {
  inspectRunningJob,
  killRunningJob,
  pauseSchedule,
  unpauseSchedule,
} from './schedulesClient'

export type JobAction = 'pause' | 'unpause' | 'kill' | 'inspect'

/** Messages for the results of the actions, since each screen words them differently. */
export interface JobTexts {
  titles: Record<JobAction, MessageDescriptor>
  failures: Record<JobAction, MessageDescriptor>
  paused: MessageDescriptor
  unpaused: MessageDescriptor
  noInspection: MessageDescriptor
}

function describeRun({ sessionId, runningDurationSeconds: seconds }: RunningJobInfo) {
  if (!sessionId) return undefined
  const duration = seconds ? `${Math.floor(seconds / 60)}m ${seconds % 60}s` : 'Unknown'
  return `Session: ${sessionId}\nRunning for: ${duration}`
}

/** Actions for a schedule and its current run. Calls `reload` after each change. */
export function useJobActions(
  texts: JobTexts,
  reload: () => Promise<void>,
  onFailure?: (reason: string) => void,
) {
  const { formatMessage } = useIntl()
  const [busyIds, setBusyIds] = useState<readonly string[]>([])

  const perform: Record<JobAction, (id: string) => Promise<string>> = {
    async pause(id) {
      await pauseSchedule(id)
      return formatMessage(texts.paused, { id })
    },
    async unpause(id) {
      await unpauseSchedule(id)
      return formatMessage(texts.unpaused, { id })
    },
    kill: async (id) => (await killRunningJob(id)).message,
    inspect: async (id) =>
      describeRun(await inspectRunningJob(id)) ?? formatMessage(texts.noInspection),
  }

  async function whileBusy(id: string, work: () => Promise<void>) {
    setBusyIds((ids) => [...ids, id])
    await work()
    setBusyIds((ids) => ids.filter((other) => other !== id))
  }

  const act = (action: JobAction, id: string) =>
    whileBusy(id, async () => {
      try {
        const msg = await perform[action](id)
        showSuccessToast({ title: formatMessage(texts.titles[action]), msg })
        if (action !== 'inspect') await reload()
      } catch (error) {
        const msg = getErrorMessage(error)
        showErrorToast({ title: formatMessage(texts.failures[action]), msg })
        onFailure?.(msg)
      }
    })

  return { act, busyIds, whileBusy }
}

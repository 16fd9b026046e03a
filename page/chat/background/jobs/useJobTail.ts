import { useEffect, useState } from 'react'
import { repeat } from '../../../core/repeat'
import type { BackgroundJob } from './backgroundJobs'
import { parseRedirectTarget } from './redirectTarget'

export const tailMs = 5000
const retryMs = [5000, 15_000, 45_000]
export const tailLines = 6

export interface JobTail {
  lines: readonly string[]
  /** Undefined before the first response. */
  isReadable?: boolean
  size: number
}

const noTail: JobTail = { lines: [], size: 0 }

/** Path of the file with a job's output. */
export const getLogFile = ({ command, logPath }: BackgroundJob) =>
  parseRedirectTarget(command) || logPath

/** Polls the end of a job's log. Does nothing without a job. */
export function useJobTail(job: BackgroundJob | undefined): JobTail {
  const [read, setRead] = useState<{ id: string; tail: JobTail }>()
  const { id, command = '' } = job ?? {}
  const path = job && getLogFile(job)

  useEffect(() => {
    if (!id || !path) return
    let failures = 0
    return repeat(async (signal) => {
      const request = { path, command, lines: tailLines }
      const answer = await hostBridge.tailBackgroundLog(request).catch(() => undefined)
      if (signal.aborted || !answer) return tailMs
      if (answer.ok) {
        failures = 0
        setRead({ id, tail: { lines: answer.lines, size: answer.size, isReadable: true } })
        return tailMs
      }
      setRead((last) => {
        const lines = last?.id === id ? last.tail.lines : []
        return { id, tail: { lines, size: 0, isReadable: false } }
      })
      failures += 1
      return retryMs[Math.min(failures, retryMs.length) - 1] ?? tailMs
    })
  }, [id, path, command])

  return read && read.id === id ? read.tail : noTail
}

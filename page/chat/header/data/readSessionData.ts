/*
 * Fetches a session's data from the backend and turns it into plain values for the JSON tree. A
 * table maps each kind of data to its reader, so a new kind needs an entry there. Readers reject
 * on failure and leave the report to the caller.
 */
import { z } from 'zod'
import { getDiagnosticsReport } from '../../../core/session/diagnostics'
import { exportSession } from '../../../core/session/sessionOperations'

/** Kinds of data that the dialog can show. */
export type DataKind = 'session' | 'modelInteractions'

const diagnostics = z.object({
  logs: z.object({
    llm: z.array(z.object({ path: z.string(), truncated: z.unknown(), content: z.string() })),
  }),
})

/**
 * Keeps a line that isn't JSON as a string, so one broken line doesn't hide the others.
 */
function readEntry(line: string): unknown {
  try {
    return JSON.parse(line)
  } catch {
    return line
  }
}

/** Returns the latest requests to the model with their responses, grouped by log file. */
async function readModelInteractions(sessionId: string) {
  const { data } = diagnostics.safeParse(await getDiagnosticsReport(sessionId, 'full'))
  if (!data) throw new Error('The report holds no log of the model.')
  return data.logs.llm.map(({ path, truncated, content }) => ({
    path,
    truncated,
    entries: content
      .split('\n')
      .filter((line) => line.trim())
      .map(readEntry),
  }))
}

export const readSessionData: Record<DataKind, (sessionId: string) => Promise<unknown>> = {
  session: async (sessionId) => JSON.parse(await exportSession(sessionId, 'json')),
  modelInteractions: readModelInteractions,
}

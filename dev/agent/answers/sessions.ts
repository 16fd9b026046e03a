import { diagnose } from '../sessions/diagnosis'
import { cutHistory } from '../sessions/history'
import { closeLiveSession, liveSession } from '../sessions/live'
import {
  changeSession,
  readSession,
  type SessionRecord,
  summariseSession,
  toSessionInfo,
} from '../sessions/sessions'
import { exportSession, importSession } from '../sessions/transfer'
import type { Answers } from './answers'

type Names =
  | 'sessionWorkingDirUpdate'
  | 'sessionSystemPromptSet'
  | 'sessionSteer'
  | 'sessionInfo'
  | 'sessionConversationTruncate'
  | 'sessionProjectUpdate'
  | 'sessionRename'
  | 'sessionArchive'
  | 'sessionUnarchive'
  | 'sessionExport'
  | 'sessionImport'
  | 'diagnosticsGet'

const change = (id: string, fields: Partial<SessionRecord>): void => {
  changeSession(id, (session) => {
    Object.assign(session, fields)
  })
}

export const sessionAnswers: Pick<Answers, Names> = {
  sessionWorkingDirUpdate: ({ sessionId, workingDir }) => change(sessionId, { cwd: workingDir }),
  sessionSystemPromptSet: ({ sessionId, systemPrompt }) => change(sessionId, { systemPrompt }),
  sessionSteer: ({ sessionId, prompt, expectedRunId }) => {
    const turn = liveSession(sessionId).runningTurn
    if (turn?.id !== expectedRunId) throw new Error('The turn has ended already')
    const { messageId } = turn.steer(prompt)
    return { runId: turn.id, messageId }
  },
  sessionInfo: ({ sessionId }) => ({ session: toSessionInfo(readSession(sessionId)) }),
  sessionConversationTruncate: ({ sessionId, truncateFrom }) => {
    readSession(sessionId)
    cutHistory(sessionId, truncateFrom)
    summariseSession(sessionId)
  },
  sessionProjectUpdate: ({ sessionId, projectId }) =>
    change(sessionId, { projectId: projectId ?? undefined }),
  sessionRename: ({ sessionId, title }) => change(sessionId, { title, userSetName: true }),
  sessionArchive: ({ sessionId }) => {
    closeLiveSession(sessionId)
    change(sessionId, { archivedAt: new Date().toISOString() })
  },
  sessionUnarchive: ({ sessionId }) => change(sessionId, { archivedAt: undefined }),
  sessionExport: ({ sessionId, format }) => ({ data: exportSession(sessionId, format) }),
  sessionImport: ({ input }) => importSession(input),
  diagnosticsGet: ({ sessionId, level }) => ({ report: diagnose(readSession(sessionId), level) }),
}

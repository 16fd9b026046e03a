/*
 * Covers what a caller can do with a session beyond the standard protocol, from changing its
 * directory, title or project to steering, export, live voice and diagnostics. Entries that need
 * an existing session build on one schema with a required `sessionId`; import takes none, and the
 * voice availability check may omit it. Live voice has a fixed order: the start call returns the
 * `interactionId` that the stop call needs.
 */
import { z } from 'zod'
import { jsonMap } from '../kinds'
import { method, nothing } from '../method'
import { sessionImportResult, sessionInfo, steerContent } from '../records/sessions'

const session = z.object({ sessionId: z.string() })

/**
 * Steering requires `expectedRunId`, though `prompt` may be left out and is then empty. An export
 * without a format is JSON, and diagnostics without a level are a summary. `report` may hold any
 * value but must be present, so `{}` is refused. `truncateFrom` can be negative as far as the
 * schema is concerned.
 */
export const sessionMethods = {
  sessionWorkingDirUpdate: method(
    'session/working-dir/update',
    session.extend({ workingDir: z.string() }),
    nothing,
  ),
  sessionSystemPromptSet: method(
    'session/system-prompt/set',
    session.extend({ systemPrompt: z.string() }),
    nothing,
  ),
  /** Sends a message into the running turn. */
  sessionSteer: method(
    'session/steer',
    session.extend({ prompt: z.array(steerContent).default([]), expectedRunId: z.string() }),
    z.object({ runId: z.string(), messageId: z.string() }),
  ),
  sessionInfo: method('session/info', session, z.object({ session: sessionInfo })),
  sessionConversationTruncate: method(
    'session/conversation/truncate',
    session.extend({ truncateFrom: z.int() }),
    nothing,
  ),
  sessionProjectUpdate: method(
    'session/project/update',
    session.extend({ projectId: z.string().nullish() }),
    nothing,
  ),
  sessionRename: method('session/rename', session.extend({ title: z.string() }), nothing),
  sessionArchive: method('session/archive', session, nothing),
  sessionUnarchive: method('session/unarchive', session, nothing),
  sessionExport: method(
    'session/export',
    session.extend({ format: z.enum(['json', 'markdown']).default('json') }),
    z.object({ data: z.string() }),
  ),
  sessionImport: method('session/import', z.object({ input: z.string() }), sessionImportResult),

  sessionLiveVoiceAvailability: method(
    'session/live-voice/availability',
    z.object({ sessionId: z.string().nullish(), _meta: jsonMap.nullish() }),
    z.object({ status: z.enum(['ready', 'unavailable']), message: z.string() }),
  ),
  sessionLiveVoiceStart: method(
    'session/live-voice/start',
    session.extend({ offerSdp: z.string(), _meta: jsonMap.nullish() }),
    z.object({ interactionId: z.string(), answerSdp: z.string() }),
  ),
  sessionLiveVoiceStop: method(
    'session/live-voice/stop',
    session.extend({ interactionId: z.string() }),
    nothing,
  ),

  diagnosticsGet: method(
    'diagnostics/get',
    session.extend({ level: z.enum(['summary', 'full']).default('summary') }),
    z.object({ report: z.unknown() }),
  ),
}

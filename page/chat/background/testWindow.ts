import { vi } from 'vitest'
import { stubLocks } from '../../core/testLocks'
// Imported before the first window, so that all windows share a connection and open fast.
import './BackgroundHosts'
import { pass, resetConnection, subscribeAcpReconnecting } from './testConnection'

export const bridge = {
  getSetting: async () => undefined,
  logInfo: vi.fn(),
  playNotificationSound: vi.fn(),
  showNotification: vi.fn(),
}

/** Call before each test. */
export function startAfresh() {
  vi.useFakeTimers()
  vi.spyOn(console, 'info').mockImplementation(() => {})
  vi.stubGlobal('hostBridge', bridge)
  stubLocks()
  localStorage.clear()
  resetConnection()
}

/** Opens a window with its own instances of the application's modules. */
export async function openWindow() {
  vi.resetModules()
  const { chatStore, chatStoreReader } = await import('../../core/chat/store')
  const { sessionApi } = await import('../../core/session/sessionApi')
  const { toSessionRecord } = await import('../../core/session/sessionRecord')
  const { startTurn } = await import('../../core/session/startTurn')
  const { onTurnEnd } = await import('../../core/session/turnEnds')
  const { setDraft } = await import('../composer/drafts')
  const { spokenSession } = await import('../../core/chat/spokenSession')
  const { autoResume } = await import('./cutOffTurns/autoResume')
  const { continuationEngine } = await import('./unansweredTurns/continuationEngine')
  const { backgroundJobWake } = await import('./jobs/reportFinishedJobs')
  const { followStops } = await import('./unasked/stoppedSessions')
  const { handlePermissionRequest } = await import('../../core/agentRequests/permissions')
  type Messages = Parameters<typeof chatStore.setMessages>[1]

  let activeRunId: string | null = null
  const tellRun = () =>
    chatStore.applyAcpSessionNotification({
      sessionId: 's',
      update: { sessionUpdate: 'session_info_update', _meta: { qem: { activeRunId } } },
    })
  const stops = [
    followStops(),
    autoResume.start(),
    continuationEngine.start(),
    backgroundJobWake.stop,
    // In the application, the chat screens do this.
    subscribeAcpReconnecting((on) => {
      if (on) chatStore.clearActivePromptAttempt('s')
    }),
  ]
  backgroundJobWake.start()
  const getMessages = () => chatStoreReader.getSnapshot('s')?.messages ?? []
  return {
    autoResume,
    continuationEngine,
    backgroundJobWake,
    handlePermissionRequest,
    setDraft,
    spokenSession,
    followTurnEnds() {
      const ends: unknown[] = []
      onTurnEnd((end) => ends.push(end))
      return ends
    },
    getMessages,
    getSnapshot: () => chatStoreReader.getSnapshot('s'),
    beginLoad: () => chatStore.startSessionLoad('s'),
    /** Loads the session with these messages. */
    async load(...messages: Messages) {
      chatStore.startSessionLoad('s')
      chatStore.setMessages('s', messages)
      tellRun()
      chatStore.finishSessionLoad('s', toSessionRecord({ sessionId: 's', cwd: '/' }, {}))
      await pass(0)
    },
    /** Adds messages to the conversation, like the agent. */
    add: (...messages: Messages) => chatStore.setMessages('s', [...getMessages(), ...messages]),
    async write(msg: string) {
      startTurn('s', { msg, images: [] }, () => {})
      await pass(0)
    },
    /** Reports a running turn that this window didn't start. Null reports its end. */
    async run(id: string | null) {
      activeRunId = id
      tellRun()
      await pass(0)
    },
    async cancelTurn() {
      sessionApi.stop('s')
      await pass(0)
    },
    async stop() {
      autoResume.noteUserStop('s')
      sessionApi.stop('s')
      await pass(0)
    },
    close() {
      for (const stop of stops) stop()
    },
  }
}

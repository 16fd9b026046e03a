import { vi } from 'vitest'
import { stubLocks } from '../../core/testLocks'
// Once beforehand: all windows then get the same connection, and open fast.
import './BackgroundHosts'
import { pass, resetConnection, subscribeAcpReconnecting } from './testConnection'

export const bridge = {
  getSetting: async () => undefined,
  logInfo: vi.fn(),
  playNotificationSound: vi.fn(),
  showNotification: vi.fn(),
}

/** To be called before each test. */
export function startAfresh() {
  vi.useFakeTimers()
  vi.spyOn(console, 'info').mockImplementation(() => {})
  vi.stubGlobal('hostBridge', bridge)
  stubLocks()
  localStorage.clear()
  resetConnection()
}

/** Loads the application's modules anew, as each window has its own. */
export async function openWindow() {
  vi.resetModules()
  const { chatStore, chatStoreReader } = await import('../../core/chat/store')
  const { sessionApi } = await import('../../core/session/sessionApi')
  const { toSessionRecord } = await import('../../core/session/sessionRecord')
  const { startTurn } = await import('../../core/session/startTurn')
  const { onTurnEnd } = await import('../../core/session/turnEnds')
  const { setDraft } = await import('../composer/drafts')
  const { spokenSession } = await import('../../core/chat/spokenSession')
  const { autoResume } = await import('./autoResume/autoResume')
  const { continuationEngine } = await import('./continuation/continuationEngine')
  const { backgroundJobWake } = await import('./jobs/backgroundJobWake')
  const { followStops } = await import('./unasked/stoppedSessions')
  const { handlePermissionRequest } = await import('../../core/requests/permissions')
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
    // As the screens do.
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
    /** Shows the session as the backend has it. */
    async load(...messages: Messages) {
      chatStore.startSessionLoad('s')
      chatStore.setMessages('s', messages)
      tellRun()
      chatStore.finishSessionLoad('s', toSessionRecord({ sessionId: 's', cwd: '/' }, {}))
      await pass(0)
    },
    /** The agent adds to the conversation. */
    add: (...messages: Messages) => chatStore.setMessages('s', [...getMessages(), ...messages]),
    async write(msg: string) {
      startTurn('s', { msg, images: [] }, () => {})
      await pass(0)
    },
    /** The backend runs a turn that no prompt of this window waits for, or none any more. */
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

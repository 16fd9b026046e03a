import { type AnyMessage, agent, type SessionUpdate } from '@agentclientprotocol/sdk/unstable'
import { vi } from 'vitest'
import { isRecord } from './isRecord'

type Params = Record<string, unknown>

/** A backend for tests, which the page reaches over a real ACP connection. */
export function createTestBackend() {
  const toBackend = new TransformStream<AnyMessage, AnyMessage>()
  const toPage = new TransformStream<AnyMessage, AnyMessage>()
  /** The requests and notifications that the page has sent, oldest first. */
  const received: [method: string, params: Params][] = []
  /** Answers by method. Tests may replace them. */
  const answers: Record<string, (params: Params) => unknown> = {
    initialize: () => ({ protocolVersion: 1, agentCapabilities: {} }),
    'session/new': () => ({ sessionId: crypto.randomUUID() }),
    '_qem/unstable/config/extensions/list': () => ({ extensions: [], warnings: [] }),
    'session/fork': () => ({ sessionId: 'fork' }),
    'session/prompt': () => ({ stopReason: 'end_turn' }),
    '_qem/unstable/session/info': ({ sessionId }) => ({
      session: { sessionId, cwd: '/work', title: 'A session' },
    }),
  }
  const take = (method: string, params: unknown) => {
    const record = isRecord(params) ? params : {}
    if (method !== 'initialize') received.push([method, record])
    return answers[method]?.(record) ?? {}
  }

  const backend = agent()
    .onRequest('*', ({ method, params }) => take(method, params))
    .onNotification('*', ({ method, params }) => {
      take(method, params)
    })
    .connect({ writable: toPage.writable, readable: toBackend.readable })

  return {
    /** Holds back the answers to a method. Returns the function that gives the answer. */
    hold(method: string) {
      let end = (_answer: unknown) => {}
      const answer = new Promise<unknown>((resolve) => {
        end = resolve
      })
      answers[method] = () => answer
      return end
    },
    stream: { writable: toBackend.writable, readable: toPage.readable },
    received,
    answers,
    update: (sessionId: string, update: SessionUpdate) =>
      backend.client.notify('session/update', { sessionId, update }),
    askPermission: (sessionId: string, toolCallId: string) =>
      backend.client.request('session/request_permission', {
        sessionId,
        toolCall: { toolCallId },
        options: [],
      }),
    paramsOf: (wanted: string) =>
      received.filter(([method]) => method === wanted).map(([, params]) => params),
  }
}

export function stubBridge(settings: Params = {}) {
  const bridge = {
    launchApp: vi.fn(async (_app: unknown) => {}),
    refreshApp: vi.fn(async (_app: unknown) => {}),
    closeApp: vi.fn(async (_name: string) => {}),
    getAcpUrl: async () => 'ws://127.0.0.1:1/acp',
    getSetting: async (key: string) => settings[key],
    addAqoWatchLoop: vi.fn(async () => {}),
  }
  vi.stubGlobal('hostBridge', bridge)
  return bridge
}

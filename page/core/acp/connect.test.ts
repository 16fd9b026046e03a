/*
 * Tests `connectAcp` against a real ACP agent or a bare stream in memory instead of a socket. The
 * host's address is a mock, and the stream factory ignores it. The tests cover the handshake and
 * the routing to the handlers, then the three ways an attempt fails: by timeout, by its signal and
 * for want of an address.
 */
import { type AnyMessage, agent, type Stream } from '@agentclientprotocol/sdk/unstable'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { connectAcp } from './connect'

const getAcpUrl = vi.fn(async (): Promise<string | null> => 'wss://127.0.0.1:1/acp')
const handlers = {
  requestPermission: vi.fn(),
  sessionUpdate: vi.fn(async () => {}),
  createElicitation: vi.fn(async () => ({ action: 'cancel' })),
  unstable_sessionRecipeRequestParams: vi.fn(async () => ({ values: { city: 'Ulm' } })),
  unstable_sessionUpdate: vi.fn(async () => {}),
  unstable_providerDeviceCode: vi.fn(async () => {}),
}

/**
 * Two in-memory pipes connected crosswise: what one end writes, the other reads. The first stream
 * is the client's end, the second the backend's.
 */
function streamPair(): [Stream, Stream] {
  const toAgent = new TransformStream<AnyMessage, AnyMessage>()
  const toClient = new TransformStream<AnyMessage, AnyMessage>()
  return [
    { writable: toAgent.writable, readable: toClient.readable },
    { writable: toClient.writable, readable: toAgent.readable },
  ]
}

beforeEach(() => {
  vi.stubGlobal('hostBridge', { getAcpUrl })
})
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
  // Clears the recorded calls but keeps the implementations. The test of an aborted attempt waits
  // for a call of `getAcpUrl`, which one left over from an earlier test would satisfy too soon.
  vi.clearAllMocks()
})

test('initializes with the application’s name and passes requests and notifications to the handlers', async () => {
  const [ours, theirs] = streamPair()
  const initialized = vi.fn((_params: unknown) => ({ protocolVersion: 1, agentCapabilities: {} }))
  const backend = agent()
    .onRequest('initialize', ({ params }) => initialized(params))
    .connect(theirs)
  const { client } = await connectAcp(new AbortController().signal, handlers, () => ours)
  expect(initialized.mock.lastCall?.[0]).toMatchObject({
    protocolVersion: 1,
    clientInfo: { name: 'qem-app', version: expect.stringMatching(/^\d+\.\d+\.\d+$/) },
    clientCapabilities: { _meta: { qem: { customNotifications: true } } },
  })

  const form = {
    mode: 'form',
    sessionId: 's',
    message: 'Which?',
    requestedSchema: { type: 'object', properties: { size: { type: 'number', enum: [1, 2] } } },
  }
  await backend.client.request<unknown>('elicitation/create', form)
  expect(handlers.createElicitation).toHaveBeenCalledWith(form, expect.any(AbortSignal))

  const parameter = { key: 'city', requirement: 'required', description: 'Where?' }
  const ask = (input_type: string) =>
    backend.client.request('_qem/unstable/session/recipe/request-params', {
      sessionId: 's',
      parameters: [{ ...parameter, input_type }],
    })
  // The backend gets the handler's values for a known input type, while a type outside the schema
  // makes its request fail.
  expect(await ask('string')).toEqual({ values: { city: 'Ulm' } })
  await expect(ask('text')).rejects.toThrow()

  const log = vi.spyOn(console, 'error').mockImplementation(() => {})
  const tell = (update: object) =>
    backend.client.notify('_qem/unstable/session/update', { sessionId: 's', update })
  // The first update has an unknown type and the second a valid one. A single call of the handler
  // shows that the unknown one is held back and that the connection still works afterwards.
  await tell({ sessionUpdate: 'unheard_of' })
  await tell({ sessionUpdate: 'status_message', status: { type: 'notice', message: 'Hello' } })
  // A notification has no response to await, so the test polls for its effect.
  await vi.waitFor(() => expect(handlers.unstable_sessionUpdate).toHaveBeenCalledOnce())
  log.mockRestore()
  client.connection.close()
})

test('fails and closes the connection when the backend does not answer in time', async () => {
  // Must come before the attempt, so that the time limit of `initialize` is set on the fake clock.
  vi.useFakeTimers()
  const [ours, theirs] = streamPair()
  const attempt = connectAcp(new AbortController().signal, handlers, () => ours)
  // Expecting the rejection before the clock moves gives it a handler in time. Otherwise it would
  // count as unhandled while the timers advance.
  const outcome = expect(attempt).rejects.toThrow('ACP initialize timed out after 10000ms')
  await vi.advanceTimersByTimeAsync(10_000)
  await outcome
  // Nobody answers at this end, but the request did arrive here. The closing arrives too: the
  // backend's writable side fails with the timeout as its reason.
  const reader = theirs.readable.getReader()
  expect(await reader.read()).toMatchObject({ value: { method: 'initialize' } })
  await expect(theirs.writable.getWriter().closed).rejects.toThrow('timed out')
})

test('an aborted attempt fails at once', async () => {
  const overtaken = new AbortController()
  // No agent serves the other end, so `initialize` can't succeed, and the expected message can
  // only come from the abort.
  const attempt = connectAcp(overtaken.signal, handlers, () => streamPair()[0])
  await vi.waitFor(() => expect(getAcpUrl).toHaveBeenCalled())
  overtaken.abort(new Error('overtaken'))
  await expect(attempt).rejects.toThrow('overtaken')
})

test('fails when the host has no backend address for the window', async () => {
  // Applies to one call only; later calls get the default address again.
  getAcpUrl.mockResolvedValueOnce(null)
  const attempt = connectAcp(new AbortController().signal, handlers, () => streamPair()[0])
  await expect(attempt).rejects.toThrow('ACP URL is not available')
})

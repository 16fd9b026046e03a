/*
 * Checks that batching the updates of a loading session changes how many messages arrive, but not
 * which updates the handlers get or in what order. The first test connects a small agent to the
 * real client connection through two in-memory streams, and compares a run without batching to one
 * with it. The other two tests give `joinHistory` a hand-made stream and read its output directly,
 * because they are about when a message is passed on.
 */
import { type AnyMessage, agent, type SessionUpdate } from '@agentclientprotocol/sdk/unstable'
import { expect, onTestFinished, test, vi } from 'vitest'
import { messages } from '../../../protocol/fromBackend'
import { buildAcpConnection } from './client'
import { joinHistory } from './joinHistory'

const text = (words: string) => ({ type: 'text' as const, text: words })
const call = { toolCallId: 'c', title: 'Read', _meta: { qem: { messageId: 'm' } } }
/**
 * Text content without its `text`, cast below because it doesn't fit the type.
 */
const malformed = { sessionUpdate: 'agent_message_chunk', content: { type: 'text' } }

const history = [
  { sessionUpdate: 'user_message_chunk', messageId: 'u', content: text('Hello') },
  { sessionUpdate: 'agent_thought_chunk', content: text('A greeting'), _meta: { more: 1 } },
  { sessionUpdate: 'tool_call', ...call, kind: 'read', rawInput: { path: '/a' } },
  // The fast parser rejects these updates, so that the protocol library has to parse them.
  { sessionUpdate: 'agent_message_chunk', content: { type: 'image', data: '', mimeType: 'a/b' } },
  { sessionUpdate: 'tool_call_update', ...call, title: null, kind: 'new kind', locations: [{}] },
  malformed as SessionUpdate,
  {
    sessionUpdate: 'tool_call_update',
    ...call,
    status: 'completed',
    content: [{ type: 'content', content: text('Words') }],
    locations: [{ path: '/a', line: 3 }],
  },
  ...Array.from({ length: 500 }, (_, number) => ({
    sessionUpdate: 'agent_message_chunk',
    content: text(`${number}`),
  })),
] as SessionUpdate[]
/**
 * Goes out under the second method name that `readUpdate` knows, so it reaches
 * `unstable_sessionUpdate`, but it may share a batch with ordinary updates.
 */
const usage = { sessionUpdate: 'message_usage', usage: { inputTokens: 1, outputTokens: 2 } }

/**
 * Loads a chat over a connection. Returns the notifications that the handlers got and the number of
 * messages that brought them.
 */
async function load(isLoading: (sessionId: string) => boolean) {
  // One stream per direction: the agent reads what the client writes into `toAgent`, and the
  // client reads what the agent writes into `toClient`.
  const toAgent = new TransformStream<AnyMessage, AnyMessage>()
  const toClient = new TransformStream<AnyMessage, AnyMessage>()
  agent()
    .onRequest('session/load', async ({ client, params: { sessionId } }) => {
      for (const update of history) await client.notify('session/update', { sessionId, update })
      await client.notify(messages.sessionUpdate.wire, { sessionId, update: usage })
      // `isLoading` is false for this session in both runs, so the update is passed on singly. It
      // must first flush the batch collected so far, or it would overtake older updates.
      await client.notify('session/update', {
        sessionId: 'other',
        update: { sessionUpdate: 'agent_message_chunk', content: text('Meanwhile') },
      })
      // Starts a batch that is far from full when the response arrives. The response has to flush
      // it first.
      await client.notify('session/update', {
        sessionId,
        update: { sessionUpdate: 'agent_message_chunk', content: text('The newest') },
      })
      return {}
    })
    .connect({ writable: toClient.writable, readable: toAgent.readable })

  // Both handlers append to this one list, so the comparison also covers the order between the two
  // kinds of notification.
  const told: unknown[] = []
  const tell = async (notification: unknown) => {
    told.push(notification)
  }
  const never = vi.fn()
  const joined = joinHistory({ writable: toAgent.writable, readable: toClient.readable }, isLoading)
  let arrived = 0
  // Counts between `joinHistory` and the protocol library, where a whole batch is still a single
  // message.
  const counted = joined.readable.pipeThrough(
    new TransformStream<AnyMessage, AnyMessage>({
      transform(message, controller) {
        arrived += 1
        controller.enqueue(message)
      },
    }),
  )
  const { connection } = buildAcpConnection(
    { ...joined, readable: counted },
    {
      sessionUpdate: tell,
      unstable_sessionUpdate: tell,
      requestPermission: never,
      createElicitation: never,
      unstable_sessionRecipeRequestParams: never,
      unstable_providerDeviceCode: never,
    },
  )
  onTestFinished(() => connection.close())
  await connection.agent.request('session/load', { sessionId: 's', cwd: '/', mcpServers: [] })
  // The copy holds what had arrived when the request resolved. Updates that come later can't slip
  // into the comparison.
  return { told: [...told], arrived }
}

test('a history arrives in few messages, with the same updates in the same order and before the response', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {})
  onTestFinished(() => void vi.restoreAllMocks())
  // With no session loading, `readHistory` rejects each message and everything passes singly. This
  // run is the reference.
  const oneByOne = await load(() => false)
  const joined = await load((sessionId) => sessionId === 's')
  expect(joined.told).toEqual(oneByOne.told)
  // Two equal lists could both lack their end, so this checks that the last update came before the
  // response.
  expect(joined.told.at(-1)).toMatchObject({ update: { content: text('The newest') } })
  // The 500 numbered chunks and the usage update fill three batches of at most 200. The limit
  // leaves room for updates that travel singly and for batches that the timer cuts short.
  expect(joined.arrived).toBeLessThan(15)
})

test('an update after the end of loading is passed on at once', async () => {
  const answer: AnyMessage = { jsonrpc: '2.0', id: 1, result: {} }
  const params = { sessionId: 's', update: history[0] }
  const update: AnyMessage = { jsonrpc: '2.0', method: 'session/update', params }
  // Both messages are queued from the start, so only the reader's demand decides when
  // `joinHistory` looks at the second one.
  const readable = new ReadableStream<AnyMessage>({
    start(controller) {
      controller.enqueue(answer)
      controller.enqueue(update)
    },
  })
  let isLoading = true
  const joined = joinHistory({ readable, writable: new WritableStream() }, () => isLoading)
  const reader = joined.readable.getReader()
  expect((await reader.read()).value).toBe(answer)
  // The response is handled in this task; the protocol library reads on in the next one.
  await new Promise((resolve) => setTimeout(resolve))
  // The second message must not have been examined yet. Had the stream read ahead, `isLoading`
  // would still have been true, and the update would arrive wrapped in a batch instead of as the
  // same object.
  isLoading = false
  expect((await reader.read()).value).toBe(update)
})

test('a short history does not wait for the response, which may take long', async () => {
  const update = { sessionId: 's', update: history[0] }
  // The stream stays open after one update. The batch neither fills up nor is ended by another
  // message, so only the 300 ms timer can deliver it.
  const readable = new ReadableStream<AnyMessage>({
    start: (controller) =>
      controller.enqueue({ jsonrpc: '2.0', method: 'session/update', params: update }),
  })
  const joined = joinHistory({ readable, writable: new WritableStream() }, () => true)
  const { value } = await joined.readable.getReader().read()
  // A batch holds one function per update, which calls the matching handler with the parsed data.
  expect(value).toMatchObject({ params: { updates: [expect.any(Function)] } })
})

/*
 * Tests the connection manager with fake connections and a fake clock. Each call of `connect` is
 * recorded as an attempt that stays open until the test settles it by its index, so the number of
 * attempts shows when the manager connects. The recorded flags show when it reports the start and
 * end of reconnecting. Together they check sharing, replacement, backoff and the end of the
 * retries.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { backendStoppedMessage } from '../../../bridge/records/backend'
import { createConnectionManager } from './connectionManager'
import { hasBackendStopped } from './windowBackend'

/**
 * Calling `close` resolves `closed`, so a test can simulate a lost connection by closing it, and
 * the manager's own closing triggers the same callback.
 */
function fakeConnection() {
  const close = vi.fn()
  const closed = new Promise<void>((resolve) => close.mockImplementation(() => resolve()))
  return { client: { connection: { closed, close } } }
}

interface Attempt {
  signal: AbortSignal
  resolve(connection: ReturnType<typeof fakeConnection>): void
  reject(error: Error): void
}

/** Creates a manager whose connection attempts succeed or fail by index, when the test says so. */
function setUp() {
  const attempts: Attempt[] = []
  const manager = createConnectionManager<ReturnType<typeof fakeConnection>>(
    (signal) =>
      new Promise((resolve, reject) => {
        attempts.push({ signal, resolve, reject })
      }),
  )
  // Gets changes only, not the initial state, so `[true, false]` means exactly one period of
  // reconnecting.
  const flags: boolean[] = []
  manager.subscribeReconnecting((flag) => flags.push(flag))
  const succeed = async (index: number) => {
    const connection = fakeConnection()
    attempts[index]?.resolve(connection)
    // Moves no time but lets the waiting promise callbacks run, so the manager has reacted when
    // this returns.
    await vi.advanceTimersByTimeAsync(0)
    return connection
  }
  const fail = async (index: number, message = 'refused') => {
    attempts[index]?.reject(new Error(message))
    await vi.advanceTimersByTimeAsync(0)
  }
  // Brings the manager to its first connection, which uses up attempt 0. Later attempts in these
  // tests therefore start at index 1.
  const connected = async () => {
    void manager.getConnection()
    return succeed(0)
  }
  return { manager, attempts, flags, succeed, fail, connected }
}

beforeEach(() => {
  vi.useFakeTimers()
  // Makes each delay exactly half of its upper bound.
  vi.spyOn(Math, 'random').mockReturnValue(0.5)
})
afterEach(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
})

test('concurrent callers share one attempt with its error or connection', async () => {
  const { manager, attempts, succeed, fail } = setUp()
  const refused = Promise.allSettled([manager.getConnection(), manager.getConnection()])
  await fail(0)
  expect((await refused).map(({ status }) => status)).toEqual(['rejected', 'rejected'])
  // A failed first attempt isn't retried on a timer. Only a later call of `getConnection` starts
  // another one.
  await vi.advanceTimersByTimeAsync(60_000)
  expect(attempts).toHaveLength(1)

  const first = manager.getConnection()
  const second = manager.getConnection()
  const connection = await succeed(1)
  expect([await first, await second, await manager.getConnection()]).toEqual(
    Array(3).fill(connection),
  )
  expect(attempts).toHaveLength(2)
})

test('a reconnect before any connection does nothing', () => {
  const { manager, attempts, flags } = setUp()
  manager.reconnectNow()
  expect([attempts, flags]).toEqual([[], []])
})

test('a reconnect during the first attempt cancels it, and waiting callers get the new connection', async () => {
  const { manager, attempts, flags, succeed } = setUp()
  const first = manager.getConnection()
  manager.reconnectNow()
  const second = manager.getConnection()
  // Both attempts exist at once, because a restart by hand calls `connect` without sleeping first.
  expect(attempts.map(({ signal }) => signal.aborted)).toEqual([true, false])

  // The cancelled attempt succeeds after all. Its connection must be closed and not become
  // current, and the first caller goes on to wait for attempt 1.
  const late = await succeed(0)
  expect(late.client.connection.close).toHaveBeenCalled()
  const connection = await succeed(1)
  expect([await first, await second]).toEqual([connection, connection])
  expect(flags).toEqual([true, false])
})

test('a lost connection is retried with exponential backoff of at most 30 seconds', async () => {
  const { manager, attempts, flags, succeed, fail, connected } = setUp()
  const lost = await connected()
  lost.client.connection.close()
  await vi.advanceTimersByTimeAsync(0)
  expect(flags).toEqual([true])

  // Halves of 500, 1000, 2000 and so on. The seventh bound would be 500 * 2 ** 6 = 32,000, which
  // the cap cuts to 30,000, hence 15,000 from there on.
  const waits = [250, 500, 1000, 2000, 4000, 8000, 15_000, 15_000]
  for (const [index, wait] of waits.entries()) {
    await vi.advanceTimersByTimeAsync(wait - 1)
    // Attempt 0 made the lost connection, so before retry `index` there are `index + 1` attempts.
    // One millisecond later there is one more.
    expect(attempts).toHaveLength(index + 1)
    await vi.advanceTimersByTimeAsync(1)
    expect(attempts).toHaveLength(index + 2)
    // The last attempt stays open, so that it can succeed below.
    if (index < waits.length - 1) await fail(index + 1)
  }
  const waiting = manager.getConnection()
  const connection = await succeed(waits.length)
  expect(await waiting).toBe(connection)
  expect(flags).toEqual([true, false])
})

test('reconnecting by hand skips the backoff', async () => {
  const { manager, attempts, flags, succeed, connected } = setUp()
  const lost = await connected()
  lost.client.connection.close()
  await vi.advanceTimersByTimeAsync(0)
  // Called during the backoff, so this caller waits for an attempt that the restart then replaces.
  const waiting = manager.getConnection()
  manager.reconnectNow()
  await vi.advanceTimersByTimeAsync(0)
  expect(attempts).toHaveLength(2)
  expect(await succeed(1)).toBe(await waiting)
  // Long enough for the skipped backoff to have elapsed: it must not lead to a third attempt.
  await vi.advanceTimersByTimeAsync(60_000)
  expect(attempts).toHaveLength(2)
  expect(flags).toEqual([true, false])
})

test('a stopped backend ends the retries, and the next call makes one more attempt', async () => {
  const { manager, attempts, flags, fail, connected } = setUp()
  await connected()
  manager.reconnectNow()
  const waiting = expect(manager.getConnection()).rejects.toThrow(backendStoppedMessage)
  // The stop is recognized even when the message is only part of a longer one.
  await fail(1, `get-acp-url: ${backendStoppedMessage}`)
  await waiting
  await vi.advanceTimersByTimeAsync(60_000)
  expect(attempts).toHaveLength(2)
  // Reconnecting ends here without a connection, so `false` alone doesn't mean that the page is
  // connected.
  expect(flags).toEqual([true, false])
  expect(hasBackendStopped()).toBe(true)
  // This attempt is never settled; the test only needs to see that it starts, which happens before
  // the call returns.
  manager.getConnection().catch(() => {})
  expect(attempts).toHaveLength(3)
})

test('closing a connection that was already replaced doesn’t reconnect', async () => {
  const { manager, attempts, succeed, connected } = setUp()
  const old = await connected()
  // Closing the old connection resolves its `closed`, but by then it is no longer the current one,
  // so its callback must not restart anything.
  manager.reconnectNow()
  expect(old.client.connection.close).toHaveBeenCalled()
  const connection = await succeed(1)
  await vi.advanceTimersByTimeAsync(60_000)
  expect(attempts).toHaveLength(2)
  expect(await manager.getConnection()).toBe(connection)
})

import { backendStoppedMessage } from '../../../bridge/records/backend'
import { createListeners } from '../listeners'
import { sleep } from '../sleep'
import { backoffDelay } from './reconnectDelay'
import { windowBackend } from './windowBackend'

interface Connected {
  readonly client: {
    readonly connection: { readonly closed: Promise<void>; close(reason?: unknown): void }
  }
}

/** Manages the page's only connection. Reconnects when the connection closes or on request. */
export function createConnectionManager<Connection extends Connected>(
  connect: (signal: AbortSignal) => Promise<Connection>,
) {
  let current: Connection | undefined
  /** Current connection attempt, shared by all callers. */
  let pending: Promise<Connection> | undefined
  /** Aborted by each restart, so that a stale attempt can't become the current connection. */
  let generation = new AbortController()
  let reconnecting = false
  const listeners = createListeners<[reconnecting: boolean]>()
  const connectedListeners = createListeners()

  function setReconnecting(value: boolean) {
    if (value === reconnecting) return
    reconnecting = value
    listeners.tell(value)
  }

  async function connectOnce(signal: AbortSignal): Promise<Connection> {
    const record = await connect(signal).catch((error: unknown) => {
      if (isBackendStopped(error)) windowBackend.set({ hasStopped: true })
      throw error
    })
    const { connection } = record.client
    if (signal.aborted) {
      connection.close(signal.reason)
      throw signal.reason
    }
    current = record
    const onClosed = () => {
      if (current === record) restart('after a while')
    }
    connection.closed.then(onClosed, onClosed)
    connectedListeners.tell()
    return record
  }

  /** Retries until it succeeds, a newer restart replaces it or the backend has stopped for good. */
  async function reconnect(signal: AbortSignal, when: RestartTime): Promise<Connection> {
    for (let failures = when === 'now' ? -1 : 0; ; failures++) {
      if (failures >= 0) await sleep(backoffDelay(failures), signal)
      try {
        return await connectOnce(signal)
      } catch (error) {
        signal.throwIfAborted()
        if (isBackendStopped(error)) throw error
      }
    }
  }

  function share(attempt: Promise<Connection>, onSettled?: () => void) {
    pending = attempt
    const settle = () => {
      if (pending === attempt) pending = undefined
      onSettled?.()
    }
    attempt.then(settle, settle)
    return attempt
  }

  function restart(when: RestartTime) {
    if (!current && !pending) return
    const replaced = current
    current = undefined
    generation.abort(new Error('ACP connection attempt is no longer current'))
    generation = new AbortController()
    replaced?.client.connection.close()

    const { signal } = generation
    share(reconnect(signal, when), () => {
      if (!signal.aborted) setReconnecting(false)
    })
    setReconnecting(true)
  }

  /**
   * Returns the current connection or connects first. When a restart aborts the attempt, callers
   * get the connection of the next one.
   */
  async function getConnection(): Promise<Connection> {
    if (current) return current
    const { signal } = generation
    try {
      return await (pending ?? share(connectOnce(signal)))
    } catch (error) {
      if (signal.aborted) return getConnection()
      throw error
    }
  }

  return {
    getConnection,
    reconnectNow: () => restart('now'),
    isReconnecting: () => reconnecting,
    /**
     * Called after each new connection, for instance to repeat requests that failed without one.
     */
    subscribeConnected: connectedListeners.add,
    subscribeReconnecting: listeners.add,
  }
}

type RestartTime = 'now' | 'after a while'

/** The host's message may be part of a longer one. */
const isBackendStopped = (error: unknown) =>
  error instanceof Error && error.message.includes(backendStoppedMessage)

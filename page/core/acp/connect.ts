/*
 * Makes one connection attempt: asks the host for the address, opens the stream and performs the
 * ACP handshake. It doesn't retry, and a failed handshake closes the connection before the error
 * is passed on.
 */
import type { InitializeResponse, Stream } from '@agentclientprotocol/sdk/unstable'
import { type AcpClientHandle, type AcpClientHandlers, buildAcpConnection } from './client'
import { initialize } from './initialize'

interface ConnectionRecord {
  readonly client: AcpClientHandle
  readonly initializeResponse: InitializeResponse
}

/** Opens a connection to the window's backend. Aborting the signal cancels the attempt. */
export async function connectAcp(
  signal: AbortSignal,
  handlers: AcpClientHandlers,
  openStream: (url: string) => Stream,
): Promise<ConnectionRecord> {
  const url = await hostBridge.getAcpUrl()
  // An abort during the wait for the address has no listener yet, so it is checked here.
  signal.throwIfAborted()
  if (!url) throw new Error('ACP URL is not available')

  const client = buildAcpConnection(openStream(url), handlers)
  const giveUp = () => client.connection.close(signal.reason)
  signal.addEventListener('abort', giveUp)
  try {
    return { client, initializeResponse: await initialize(client.connection) }
  } catch (error) {
    client.connection.close(error)
    throw error
  } finally {
    // From here on, aborting the signal no longer closes the connection; its owner has to.
    signal.removeEventListener('abort', giveUp)
  }
}

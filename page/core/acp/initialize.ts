/*
 * Performs the handshake that tells the backend the application's name, version and capabilities.
 * The wait is limited by a timer that closes the connection, which makes the pending request fail.
 */
import type {
  ClientConnection,
  InitializeRequest,
  InitializeResponse,
} from '@agentclientprotocol/sdk/unstable'
import { name, version } from '../../../package.json'
import { mcpHostCapabilities } from './mcpHostCapabilities'

const timeLimit = 10_000

const request: InitializeRequest = {
  protocolVersion: 1,
  clientInfo: { name, version },
  clientCapabilities: {
    elicitation: { form: {} },
    _meta: {
      qem: { mcpHostCapabilities, customNotifications: true, recipeParameterRequests: true },
    },
  },
  _meta: { 'qem/useLoginShellPath': true },
}

/**
 * Sends the ACP `initialize` request. Closes the connection if the backend doesn't reply in time.
 */
export async function initialize(connection: ClientConnection): Promise<InitializeResponse> {
  const timer = setTimeout(
    () => connection.close(new Error(`ACP initialize timed out after ${timeLimit}ms`)),
    timeLimit,
  )
  try {
    return await connection.agent.request('initialize', request)
  } finally {
    // Needed after success too: a timer left running would close the working connection once the
    // ten seconds are over.
    clearTimeout(timer)
  }
}

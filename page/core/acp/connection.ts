/*
 * Holds the page's shared connection and ties it to the rest of the application. Messages from the
 * backend go to the chat and agent request handlers, while callers get the client from the
 * manager, which connects on the first call and not on import. Each attempt opens a new socket
 * stream, wrapped by `joinHistory`.
 */
import { handleElicitationRequest } from '../agentRequests/elicitations'
import { handlePermissionRequest } from '../agentRequests/permissions'
import { handleRecipeParametersRequest } from '../agentRequests/recipeParameters'
import {
  handleProviderDeviceCode,
  handleQemSessionUpdate,
  handleSessionUpdate,
} from '../chat/backendNotifications'
import { ChatState } from '../chat/chatMessage'
import { chatStoreReader } from '../chat/store'
import type { AcpClientHandle, AcpClientHandlers } from './client'
import { connectAcp } from './connect'
import { createConnectionManager } from './connectionManager'
import { joinHistory } from './joinHistory'
import { openSocketStream } from './socketStream'

const handlers: AcpClientHandlers = {
  requestPermission: handlePermissionRequest,
  createElicitation: handleElicitationRequest,
  unstable_sessionRecipeRequestParams: handleRecipeParametersRequest,
  sessionUpdate: handleSessionUpdate,
  unstable_sessionUpdate: handleQemSessionUpdate,
  unstable_providerDeviceCode: handleProviderDeviceCode,
}

/**
 * Looks up the state at the time of the call, so the answer follows the store. A session without a
 * snapshot counts as not loading.
 */
const isLoading = (sessionId: string) =>
  chatStoreReader.getSnapshot(sessionId)?.chatState === ChatState.LoadingConversation

/** The page's only connection to its window's backend. */
const manager = createConnectionManager((signal) =>
  connectAcp(signal, handlers, (url) => joinHistory(openSocketStream(url), isLoading)),
)

/**
 * Call this before each request instead of keeping the result: a reconnect creates a new client.
 */
export const getAcpClient = async (): Promise<AcpClientHandle> =>
  (await manager.getConnection()).client

/**
 * Like `getAcpClient`, this connects first if needed, and the response belongs to the connection
 * that is current then.
 */
export const getInitializeResponse = async () => (await manager.getConnection()).initializeResponse

/**
 * The manager's functions keep their state in a closure, not in `this`, so they work when exported
 * on their own.
 */
export const reconnectAcpNow = manager.reconnectNow
export const isAcpReconnecting = manager.isReconnecting
export const subscribeAcpConnected = manager.subscribeConnected
export const subscribeAcpReconnecting = manager.subscribeReconnecting

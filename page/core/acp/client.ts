/*
 * Turns a message stream into a typed connection to the backend. Arriving requests and
 * notifications are passed to the given handlers, and what a request handler resolves to becomes
 * the response. In the other direction, callers send standard ACP methods through `connection` and
 * Qem's own methods through `qem`, and both use the same stream. The handlers are registered
 * before the stream is connected, so the first message already finds its handler.
 */
import {
  type ClientConnection,
  type CreateElicitationResponse,
  client,
  type RequestPermissionRequest,
  type RequestPermissionResponse,
  type SessionNotification,
  type Stream,
} from '@agentclientprotocol/sdk/unstable'
import { type ElicitationRequest, elicitationRequest } from '../../../protocol/elicitation'
import {
  messages,
  type ProviderDeviceCodeNotification_unstable,
  type QemSessionNotification_unstable,
  type RecipeParamsResponse_unstable,
  type RequestRecipeParams_unstable,
} from '../../../protocol/fromBackend'
import { createExtensionClient, type QemExtensionClient } from './extensionClient'
import { historyPart } from './joinHistory'

/** A connection with the standard ACP methods and Qem's extensions. */
export interface AcpClientHandle {
  readonly connection: ClientConnection
  readonly qem: QemExtensionClient
}

/**
 * Handlers of the backend's requests and notifications. File and terminal requests aren't
 * supported, because the backend does that work itself.
 */
export interface AcpClientHandlers {
  // Signals are aborted when the backend no longer waits for the response.
  requestPermission(
    request: RequestPermissionRequest,
    signal: AbortSignal,
  ): Promise<RequestPermissionResponse>
  sessionUpdate(notification: SessionNotification): Promise<void>
  createElicitation(
    request: ElicitationRequest,
    signal: AbortSignal,
  ): Promise<CreateElicitationResponse>
  unstable_sessionRecipeRequestParams(
    request: RequestRecipeParams_unstable,
    signal: AbortSignal,
  ): Promise<RecipeParamsResponse_unstable>
  unstable_sessionUpdate(notification: QemSessionNotification_unstable): Promise<void>
  unstable_providerDeviceCode(notification: ProviderDeviceCodeNotification_unstable): Promise<void>
}

export function buildAcpConnection(stream: Stream, handlers: AcpClientHandlers): AcpClientHandle {
  // This `sessionUpdate` is the description of Qem's own notification. The standard
  // `session/update` is registered separately below and goes to the handler of the same name, so
  // the two must not be mixed up.
  const { requestRecipeParams, sessionUpdate, providerDeviceCode } = messages
  const connection = client({ name: 'qem' })
    .onRequest('session/request_permission', ({ params, signal }) =>
      handlers.requestPermission(params, signal),
    )
    .onNotification('session/update', ({ params }) => handlers.sessionUpdate(params))
    .onNotification(historyPart.method, historyPart.read, async ({ params }) => {
      // Each update of a history part is a function that is given the handlers. They are started
      // in the order of the array without waiting for each other. A rejected one is logged here,
      // so it neither becomes an unhandled rejection nor keeps the following ones from running.
      for (const update of params.updates)
        update(handlers).catch((error) => console.error('Failed to take a part of a chat:', error))
    })
    .onRequest('elicitation/create', elicitationRequest, ({ params, signal }) =>
      handlers.createElicitation(params, signal),
    )
    .onRequest(requestRecipeParams.wire, requestRecipeParams.params, ({ params, signal }) =>
      handlers.unstable_sessionRecipeRequestParams(params, signal),
    )
    .onNotification(sessionUpdate.wire, sessionUpdate.params, ({ params }) =>
      handlers.unstable_sessionUpdate(params),
    )
    .onNotification(providerDeviceCode.wire, providerDeviceCode.params, ({ params }) =>
      handlers.unstable_providerDeviceCode(params),
    )
    .connect(stream)
  // Sends through the same connection, so closing that ends both ways of asking the backend.
  return { connection, qem: createExtensionClient(connection.agent) }
}

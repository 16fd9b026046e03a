import { RequestError } from '@agentclientprotocol/sdk/unstable'

const { code: cancelled } = RequestError.requestCancelled()

/**
 * Whether a request was aborted because the agent withdrew it. Otherwise the connection was lost,
 * and the agent repeats the request after reconnecting if it still needs the answer.
 */
export const isTakenBack = ({ reason }: AbortSignal): boolean =>
  reason instanceof RequestError && reason.code === cancelled

import { RequestError } from '@agentclientprotocol/sdk/unstable'

const { code: cancelled } = RequestError.requestCancelled()

/**
 * Why nobody waits for an answer any more: the agent has taken its question back. Otherwise the
 * connection is gone, and an agent that still wants to know asks again on the next one.
 */
export const isTakenBack = ({ reason }: AbortSignal): boolean =>
  reason instanceof RequestError && reason.code === cancelled

import { useSyncExternalStore } from 'react'
import { isAcpReconnecting, subscribeAcpReconnecting } from '../acp/connection'

/** Whether the connection to the agent is lost and being restored. */
export const useIsReconnecting = (): boolean =>
  useSyncExternalStore(subscribeAcpReconnecting, isAcpReconnecting)

import { isAcpReconnecting } from './connection'
import { hasBackendStopped } from './windowBackend'

/** Whether the window is connected to its agent, which may still be busy. */
export const isAgentReachable = () => !isAcpReconnecting() && !hasBackendStopped()

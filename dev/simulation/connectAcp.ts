import type { AcpClientHandlers } from '../../page/core/acp/client'

declare global {
  /** Connects the simulated page to its agent. */
  var connectToAgent: (signal: AbortSignal, handlers: AcpClientHandlers) => Promise<unknown>
}

/** Replaces the function in `page/core/acp/connect.ts`. */
export const connectAcp = (signal: AbortSignal, handlers: AcpClientHandlers) =>
  connectToAgent(signal, handlers)

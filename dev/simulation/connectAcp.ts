import type { AcpClientHandlers } from '../../page/core/acp/client'

declare global {
  /** The way from a simulated page to its agent. */
  var connectToAgent: (signal: AbortSignal, handlers: AcpClientHandlers) => Promise<unknown>
}

/** Stands in for `page/core/acp/connect.ts`. */
export const connectAcp = (signal: AbortSignal, handlers: AcpClientHandlers) =>
  connectToAgent(signal, handlers)

export function describeReason(reason: unknown): string {
  if (reason instanceof Error) {
    const { name, message, stack } = reason
    return stack ? `${name}: ${message}\n${stack}` : `${name}: ${message}`
  }
  if (typeof reason !== 'object' || reason === null) return String(reason)
  try {
    return JSON.stringify(reason, null, 2)
  } catch {
    return String(reason)
  }
}

/** Writes what no one caught to the host's log. */
export function installGlobalErrorListeners() {
  window.addEventListener('unhandledrejection', ({ reason }) => {
    hostBridge.logInfo(`[UNHANDLED REJECTION] ${describeReason(reason)}`)
  })
  window.addEventListener('error', ({ message, filename, lineno, colno }) => {
    hostBridge.logInfo(`[GLOBAL ERROR] ${message} at ${filename}:${lineno}:${colno}`)
  })
}

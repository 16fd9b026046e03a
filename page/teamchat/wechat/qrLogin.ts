import { getErrorMessage } from '../../core/errors'
import { repeat } from '../../core/repeat'
import { createStore } from '../../core/store'
import { startWechatQrLogin, waitWechatQrLogin } from './gatewayCalls'

/** Shortest time between two polls in milliseconds, in case the backend replies at once. */
const shortestWaitMs = 1000

interface QrLogin {
  /** Text encoded in the QR code; undefined while there is none. */
  content?: string
  state: 'pending' | 'scanned' | 'expired' | 'error'
  error?: string
}

const none: QrLogin = { content: undefined, state: 'pending', error: undefined }

/**
 * Binds an account with a QR code that its owner scans. The code stays visible until `onConfirmed`
 * has finished.
 */
export function createQrLogin(onConfirmed: () => Promise<void>) {
  const store = createStore<QrLogin>(none)
  /** Aborted when the user cancels the binding. */
  let attempt = new AbortController()
  let stopWaiting = () => {}

  function cancel() {
    attempt.abort()
    attempt = new AbortController()
    stopWaiting()
    store.set(none)
  }

  const waitFor = (sessionKey: string) =>
    repeat(async (signal) => {
      const askedAt = Date.now()
      const { status, message } = await waitWechatQrLogin(sessionKey).catch((error) => ({
        status: 'error' as const,
        message: getErrorMessage(error),
      }))
      if (signal.aborted) return 0
      if (status === 'confirmed') {
        await onConfirmed()
        if (!signal.aborted) cancel()
      } else if (status === 'expired' || status === 'error') {
        stopWaiting()
        store.set({ state: status, error: message ?? undefined })
      } else {
        store.set({ state: status === 'scaned' ? 'scanned' : 'pending' })
      }
      return Math.max(0, askedAt + shortestWaitMs - Date.now())
    })

  return {
    get: store.get,
    subscribe: store.subscribe,
    cancel,
    /** Requests a new code and shows it. */
    async start(): Promise<void> {
      const { signal } = attempt
      const { sessionKey, qrContent } = await startWechatQrLogin()
      if (signal.aborted) return
      stopWaiting()
      store.set({ ...none, content: qrContent })
      stopWaiting = waitFor(sessionKey)
    },
  }
}

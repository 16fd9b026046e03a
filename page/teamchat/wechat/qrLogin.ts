import { getErrorMessage } from '../../core/errors'
import { repeat } from '../../core/repeat'
import { createStore } from '../../core/store'
import { startWechatQrLogin, waitWechatQrLogin } from './gateways'

/** A backend that answers at once is asked no more often than this. */
const shortestWaitMs = 1000

interface QrLogin {
  /** What the code says; absent while there is none. */
  content?: string
  state: 'pending' | 'scanned' | 'expired' | 'error'
  error?: string
}

const none: QrLogin = { content: undefined, state: 'pending', error: undefined }

/**
 * Binds an account by a code that its owner scans with the phone. The code gives way to what
 * `onConfirmed` has prepared.
 */
export function createQrLogin(onConfirmed: () => Promise<void>) {
  const store = createStore<QrLogin>(none)
  /** Aborted when the user no longer wants to bind an account. */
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
    /** Shows a new code. */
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
